#pragma once

#include "Component.h"
#include "Routine.h"

#include <vector>

// A page of the settlement. The first time it is seen, its rows unroll one after the other.
class SettlementViewBase : public stage::Component
{
public:
    void StartAnimation();

    // All rows have unrolled. After a reset to false they unroll again.
    bool animationFlag = false;

protected:
    virtual std::vector<stage::Object*> Rows() const = 0;
    static std::vector<stage::Object*> ChildrenOf(const stage::Object& parent);

private:
    stage::Routine ShowAnimation();
};
