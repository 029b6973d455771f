#include "npc/CharacterData.h"

#include "config/names/CharacterIndex.h"
#include "config/names/VariableIndex.h"
#include "state/GameData.h"

// The fox fairy lives among men as a scholar's bride.
static bool IsDisguised(CharacterIndex index)
{
    return index == CharacterIndex::苏晴儿 && GameData::PeekVariable(VariableIndex::狐姥姥的委托) < 2;
}

// 呼延昭 loses his sword in 洛阳. These variables are set a little later, but nobody sees him in between.
static bool HasLostHisSword()
{
    return GameData::PeekVariable(VariableIndex::保护九黎城支线) >= 1 ||
           GameData::PeekVariable(VariableIndex::正魔恩怨) >= 3;
}

std::string CharacterData::Name() const
{
    if (IsDisguised(index))
        return "晴儿";
    if (index == CharacterIndex::汪夫人 && GameData::PeekVariable(VariableIndex::狐姥姥的委托) > 3)
        return "蜘蛛女王";
    return realName.empty() ? std::string(NameOf(index)) : realName;
}

std::string CharacterData::Introduction() const
{
    return IsDisguised(index) ? "纪玉辰的未婚妻，是一位温柔贤惠的漂亮女子。" : introduction;
}

std::string CharacterData::Look() const
{
    if (IsDisguised(index))
        return "晴儿";
    if (index == CharacterIndex::李小虎 && GameData::PeekVariable(VariableIndex::李小虎的木剑) > 1)
        return "佩剑小虎";
    if (index == CharacterIndex::呼延昭 && HasLostHisSword())
        return "呼延昭居家";
    return std::string(NameOf(index));
}
