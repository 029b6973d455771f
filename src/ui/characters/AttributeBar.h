#pragma once

#include "Component.h"

class GameBattler;

// HP, MP and rage as bars. Below it lie the groups 生命, 灵力 and 怒气, each with an image 条 that fills and
// a label 数值, as in the layout "Prefab/UI/角色属性/属性条".
class AttributeBar : public stage::Component
{
public:
    void ReloadView(const GameBattler& battler);
};
