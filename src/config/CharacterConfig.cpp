#include "config/CharacterConfig.h"

#include "npc/GameCharacter.h"

CharacterConfig::CharacterConfig()
{
    for (const CharacterIndex index : Members<CharacterIndex>())
    {
        const std::string_view name = NameOf(index);
        // The list is parted by members that name nobody.
        const bool divider =
            index == CharacterIndex::Null || name.ends_with("_起始") || name.ends_with("_结尾");
        if (!divider)
            characterDic.emplace(index, std::make_unique<GameCharacter>(index));
    }
}

CharacterConfig::~CharacterConfig() = default;

GameCharacter* CharacterConfig::GetGameCharacter(CharacterIndex index)
{
    const auto& people = GetInstance().characterDic;
    const auto found = people.find(index);
    return found == people.end() ? nullptr : found->second.get();
}
