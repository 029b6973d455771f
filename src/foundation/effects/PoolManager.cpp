#include "foundation/effects/PoolManager.h"

#include "Log.h"
#include "Scenes.h"
#include "Templates.h"

using stage::Handle;
using stage::Object;

Object& PoolManager::PoolContianerObject()
{
    if (!container)
    {
        container = stage::Scenes::Lasting().AddChild("PoolManagerContianer");
        container->SetActive(false);
    }
    return *container;
}

Object* PoolManager::Make(const std::string& path)
{
    if (!stage::Templates::Exists(path))
        return nullptr;
    Object& made = stage::Templates::Make(path, PoolContianerObject());
    made.name = path;
    return &made;
}

Object* PoolManager::GetObjectFromPool(const std::string& path)
{
    auto& parked = gameObjcetDic[path];
    while (!parked.empty())
    {
        const Handle<Object> object = parked.front();
        parked.pop_front();
        if (!object)
            continue;
        object->SetActive(true);
        return object.Get();
    }
    Object* made = Make(path);
    if (!made)
        stage::Log::Warning("缓存池中", path, "初始化失败");
    return made;
}

void PoolManager::AddObjectToPool(const std::string& path)
{
    PushGameObjcetIntoPool(Make(path));
}

void PoolManager::PushGameObjcetIntoPool(const Handle<Object>& object)
{
    PushGameObjcetListIntoPool({object});
}

void PoolManager::PushGameObjcetListIntoPool(const std::vector<Handle<Object>>& objects)
{
    for (const Handle<Object>& object : objects)
    {
        if (!object)
            continue;
        auto& parked = gameObjcetDic[object->name];
        if (parked.size() >= maxSaveCount)
        {
            object->Destroy();
            continue;
        }
        parked.push_back(object);
        object->SetActive(false);
        object->MoveTo(PoolContianerObject());
    }
}
