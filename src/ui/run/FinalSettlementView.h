#pragma once

#include "ui/run/SettlementViewBase.h"

struct SettlementData;

// The last page of the settlement: the parts of the score, and what they come to.
class FinalSettlementView : public SettlementViewBase
{
public:
    void ShowSettlementData(const SettlementData& data);

private:
    // All but the heading.
    std::vector<stage::Object*> Rows() const override;
};
