#include "Random.h"
#include "config/names/CharacterIndex.h"
#include "config/registries/CityConfig.h"
#include "foundation/Numbers.h"
#include "foundation/views/ToastManager.h"
#include "npc/CharacterBehavior.h"
#include "npc/CharacterData.h"
#include "npc/Talks.h"
#include "state/PartyBag.h"
#include "state/PartyPlace.h"
#include "state/PartyTasks.h"
#include "story/Deeds.h"
#include "tasks/Errands.h"

#include <algorithm>

// Favour is won with presents, and spent by asking people for what they carry.

using namespace Story;

namespace
{

// The share of its favour that a present of this grade brings: the closer the relationship, the less a poor
// one counts.
float ShareOf(int grade, int relationship)
{
    if (grade > relationship)
        return 1;
    return grade == relationship ? 0.8f : 0.8f + 0.15f * static_cast<float>(grade - relationship - 1);
}

long long PriceOf(const GameItem& item)
{
    return 1LL * item.itemData->price * item.count;
}

// An errand for which this person awaits the thing, so that it isn't taken as a present; nullptr if there is
// none.
GameTaskPtr ErrandThatWants(const GameItem& gift, CharacterIndex client)
{
    for (const GameTaskPtr& task : GameParty::GetTasksWith(client))
        if (task->eventCharacter->menuText && Errands::Wants(*task, gift))
            return task;
    return nullptr;
}

} // namespace

Script CharacterBehavior::GiveGift()
{
    const GameItemList picked = co_await Pick(GameParty::GetItemList(
        [](const ItemData& item) { return item.type >= ItemType::钱财 && item.type <= ItemType::玩物; }));
    if (picked.empty())
        co_return;
    const GameItemPtr gift = picked.front();
    if (GameParty::GetCountOfItem(gift->itemIndex) == 0)
    {
        ToastManager::ShowToast("物品缺失！");
        co_return;
    }
    const GameTaskPtr errand = ErrandThatWants(*gift, characterIndex);
    Talks::Wish* wish = Talks::Listed().wishes.For(characterIndex, none<ItemIndex>, gift->itemType());
    // If their favour is full, only the question about that is asked, further below.
    const bool isFull = Character().favorability >= GameCharacter::FavorabilityMax;
    if (!errand && !wish && !isFull && !Likes(*gift) &&
        !co_await Confirm(Character().conspicuousName() + "并不太喜欢该礼物，确定要赠送？"))
        co_return;
    const Consent consent = co_await GiveGiftCheck(gift->itemIndex);
    if (consent == Consent::Done)
        co_return;
    if (errand)
        co_await GameTask::ProcessTask(errand, gift);
    else if (wish)
        co_await wish(gift->itemIndex);
    else if (!isFull ||
             co_await Confirm("与" + Character().conspicuousName() + "的好感度已满，确定还要赠送？"))
        co_await Accept(gift, consent == Consent::Yes);
}

bool CharacterBehavior::Likes(const GameItem& gift) const
{
    return std::ranges::count(Character().characterData()->likeItems, gift.itemType()) > 0;
}

Script CharacterBehavior::Accept(GameItemPtr gift, bool saysThanks)
{
    const int level = Character().GetRelationshipLevel();
    const float value = gift->GetFavorabilityValue(), rate = Character().characterData()->giftRate;
    int gain = std::max(Round(value * ShareOf(gift->grade(), level) * rate), 1);
    if (saysThanks)
        Story::ShowHandOver(CharacterIndex::zud, characterIndex, gift->itemIndex);
    if (saysThanks && Likes(*gift))
        co_await Say(characterIndex,
                     gift->grade() < level ? "这东西还不错，我收下了。" : "谢谢你，这东西我很喜欢！");
    else if (saysThanks)
    {
        gain = Round(value * 0.5f);
        co_await Say(characterIndex, "虽然这个东西并不是我想要的，但还是勉强收下吧！");
    }
    GameParty::LoseItem(gift->itemIndex, 1);
    Character().CountGift();
    Character().ChangeFavorability(gain);
}

ScriptOf<Consent> CharacterBehavior::GiveGiftCheck(ItemIndex gift) const
{
    if (Talks::Check* check = Talks::Listed().gifts.For(characterIndex, gift))
        co_return co_await check();
    co_return Consent::Yes;
}

Script CharacterBehavior::AskForItem()
{
    const GameItemList picked = co_await Pick(Character().GetCarrayItems());
    if (picked.empty())
        co_return;
    const GameItemPtr item = picked.front();
    if (co_await AskForItemCheck(item->itemIndex) == Consent::Done)
        co_return;
    if (!WillPart(*item))
    {
        co_await Say(characterIndex, AskForRefuseText(*item));
        co_return;
    }
    Story::ShowHandOver(characterIndex, CharacterIndex::zud, item->itemIndex);
    co_await Say(characterIndex, AskForSuccessText(*item));
    HandOver(item);
}

ScriptOf<Consent> CharacterBehavior::AskForItemCheck(ItemIndex item) const
{
    if (Talks::Check* check = Talks::Listed().requests.For(characterIndex, item))
        co_return co_await check();
    co_return Consent::Yes;
}

// Friends part with anything, acquaintances with what isn't dear in their city.
bool CharacterBehavior::WillPart(const GameItem& item) const
{
    const int level = Character().GetRelationshipLevel();
    return level > 1 ||
           (level == 1 && PriceOf(item) < CityConfig::GetCityLevel(GameParty::CityIndex()) * 1000);
}

void CharacterBehavior::HandOver(const GameItemPtr& item)
{
    GameCharacter& character = Character();
    if (!character.RemoveCarrayItems(item))
    {
        ToastManager::ShowToast("索取物品缺失，获取物品失败！");
        return;
    }
    const float worth = static_cast<float>(PriceOf(*item) / 100 + 1);
    const float rate = character.characterData()->giftRate;
    const int cost = stage::Random::Int(Round(worth * 2 * rate), Round(worth * 3 * rate) + 1) + 5;
    character.ChangeFavorability(-cost);
    GameParty::GainItem(item);
}

std::string CharacterBehavior::AskForSuccessText(const GameItem&) const
{
    return Character().GetRelationshipLevel() > 1 ? "想要什么尽管开口，只要我有的都可以给你！"
                                                  : "既然你想要，那这个东西就送给你好了！";
}

std::string CharacterBehavior::AskForRefuseText(const GameItem&) const
{
    return Character().GetRelationshipLevel() > 0 ? "抱歉，这件东西对我很重要，暂时不能给你！"
                                                  : "这东西不能给你，我们关系还没有好到这种地步！";
}
