#pragma once

#include "Object.h"
#include "foundation/InstanceBase.h"

#include <deque>
#include <map>
#include <string>
#include <vector>

// Keeps objects that are made from templates over and over, parked across scenes. An object's name must stay
// the path of its template: that tells the pool where to put it back.
class PoolManager : public InstanceBase<PoolManager>
{
public:
    // Active, and otherwise as it was put back; the caller moves it to a parent. Null, and logged, if there
    // is no such template.
    stage::Object* GetObjectFromPool(const std::string& path);
    // Makes one ahead of its use.
    void AddObjectToPool(const std::string& path);
    // Hides the object. Put back twice, it would be given to two callers.
    void PushGameObjcetIntoPool(const stage::Handle<stage::Object>& object);
    void PushGameObjcetListIntoPool(const std::vector<stage::Handle<stage::Object>>& objects);

private:
    static constexpr std::size_t maxSaveCount = 1000; // of each template
    stage::Object& PoolContianerObject();
    stage::Object* Make(const std::string& path);

    std::map<std::string, std::deque<stage::Handle<stage::Object>>> gameObjcetDic;
    stage::Handle<stage::Object> container;
};
