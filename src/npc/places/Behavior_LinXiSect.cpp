#include "npc/places/Behavior_LinXiSect.h"

#include "config/names/CharacterIndex.h"

using enum CharacterIndex;

std::string Behavior_LinXiSect::AskForSuccessText(const GameItem& item) const
{
    switch (characterIndex)
    {
    case 张怀远:
        return "这东西长风师兄想要就拿去吧！";
    case 李朔方:
        return "长风师弟，这东西你用得上就尽管拿去！";
    default:
        return CharacterBehavior::AskForSuccessText(item);
    }
}

std::string Behavior_LinXiSect::AskForRefuseText(const GameItem& item) const
{
    switch (characterIndex)
    {
    case 张怀远:
        return "长风师兄……我就这点家底……要不……给我留点吧……";
    case 李朔方:
        return "长风师弟，这东西我还有用，暂时不能给你……";
    default:
        return CharacterBehavior::AskForRefuseText(item);
    }
}
