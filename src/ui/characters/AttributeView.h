#pragma once

#include "Component.h"
#include "model/GameItem.h"

class AttributeCell;

// The attributes of one of the party. While a tooltip shows a piece that they could wear, each attribute also
// shows what that piece would change.
class AttributeView : public stage::Component
{
public:
    // The actor must outlive the showing.
    void ReloadView(const GameActor& shown);
    // "+12" in green, "-2.5%" (for -0.025) in red; nothing for no change.
    static std::string GetChangeValueString(float value, bool isPercentValue);

    // The bars whose labels 变化 take the changes of HP, MP and initial rage; there may be none.
    stage::Object* attributeBar = nullptr;

private:
    void OnMade() override;
    void OnLateFrame() override;
    void ShowChangeValue();
    void CompareWithActor(const GameActor& other);

    std::vector<AttributeCell*> attributeCells; // one for each row of the table
    const GameActor* actor = nullptr;
    GameItemPtr willEquipItem;
};
