#include "ui/run/SettlementViewBase.h"

#include "Object.h"

using namespace stage;

void SettlementViewBase::StartAnimation()
{
    if (!animationFlag)
        Owner().Run(ShowAnimation());
}

std::vector<Object*> SettlementViewBase::ChildrenOf(const Object& parent)
{
    std::vector<Object*> children;
    for (const auto& child : parent.Children())
        children.push_back(child.get());
    return children;
}

Routine SettlementViewBase::ShowAnimation()
{
    constexpr int steps = 5;
    const std::vector<Object*> rows = Rows();
    for (Object* row : rows)
        row->scale.y = 0;
    for (Object* row : rows)
        for (int step = 0; step <= steps; step++)
        {
            row->scale.y = static_cast<float>(step) / steps;
            co_await Seconds(0.01f);
        }
    animationFlag = true;
}
