#include "npc/CharacterBehavior.h"

#include "config/GameConfig.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CharacterConfig.h"
#include "config/registries/ItemConfig.h"
#include "foundation/views/ToastManager.h"
#include "npc/CharacterData.h"
#include "npc/SmallTalk.h"
#include "npc/Talks.h"
#include "state/GameData.h"
#include "state/PartyMembers.h"
#include "state/PartyTasks.h"
#include "story/Deeds.h"
#include "tasks/GameTask.h"

#include <map>

CharacterBehavior& CharacterBehavior::Of(CharacterIndex index)
{
    static std::map<CharacterIndex, std::unique_ptr<CharacterBehavior>> behaviors;
    auto& behavior = behaviors[index];
    if (!behavior)
        behavior = CreateCharacterBehavior(index);
    return *behavior;
}

GameCharacter& CharacterBehavior::Character() const
{
    return *CharacterConfig::GetGameCharacter(characterIndex);
}

Script CharacterBehavior::ShowInteractiveView()
{
    Talks::Talk* scene = Talks::Listed().scenes.For(characterIndex);
    return scene ? scene() : ShowMenu();
}

Script CharacterBehavior::ShowMenu()
{
    const std::vector<Entry> menu = Menu();
    std::vector<Story::Option> options;
    for (const Entry& entry : menu)
        options.emplace_back(entry.text, entry.open, entry.seal);
    const Entry& chosen = menu[static_cast<std::size_t>(co_await Story::Choose(options))];
    if (chosen.chosen)
        co_await chosen.chosen();
}

std::vector<CharacterBehavior::Entry> CharacterBehavior::Menu()
{
    const GameCharacter& character = Character();
    std::vector<Entry> menu;
    const auto add = [&](std::string text, std::function<Script()> chosen, bool open = true)
    {
        menu.push_back({std::move(text), std::move(chosen), open});
    };
    menu.push_back(
        {"对话", [this] { return TalkWith(); }, true, IsAwaitedByStory() ? "UIResource/印章/朱/事" : ""});
    add("查看", [this] { return LookOver(); });
    if (character.characterData()->canGivePresent)
    {
        if (!character.GetCarrayItems().empty())
            add("索要", [this] { return AskForItem(); });
        const int gifts = character.GetCanGiftCount();
        add("赠送(今日剩余" + std::to_string(gifts) + "次)", [this] { return GiveGift(); }, gifts > 0);
    }
    if (character.actor())
        menu.push_back({"邀请", [this] { return Recruit(); }, true, "UIResource/印章/绿/侠"});
    AddTasks(menu);
    if (GameData::GetVariable(VariableIndex::寻找藏匿的魔族) == 1)
        add("对" + character.Name() + "使用" + ItemConfig::GetColorName(ItemIndex::灵光镜),
            [this] { return UseMirror(); });
    add("取消", {});
    return menu;
}

// True if a task of the party is dealt with in their talk, and not by an entry of its own in the menu.
bool CharacterBehavior::IsAwaitedByStory() const
{
    return std::ranges::any_of(GameParty::GetTasksWith(characterIndex),
                               [](const GameTaskPtr& task) { return !task->eventCharacter->menuText; });
}

// Adds the errand that they offer, and the party's tasks that can be handed in to them, whoever gave those.
void CharacterBehavior::AddTasks(std::vector<Entry>& menu) const
{
    if (const GameTaskPtr offer = Character().randomTask; offer && !offer->title.empty())
        menu.push_back({offer->title, [offer] { return GameTask::TriggerEntrustTask(offer); }, true,
                        "UIResource/印章/金/托"});
    for (const GameTaskPtr& task : GameParty::GetTasksWith(characterIndex))
        if (const auto& text = task->eventCharacter->menuText)
            menu.push_back(
                {*text, [task] { return GameTask::ProcessTask(task); }, true, "UIResource/印章/朱/事"});
}

Script CharacterBehavior::TalkWith()
{
    const Talks& listed = Talks::Listed();
    // Brings them on before the first line, since that may be the hero's.
    Story::Stand(Story::HeroAndCompanion(), {characterIndex});
    if (Talks::Question* question = listed.questions.For(characterIndex))
        co_await question(characterIndex);
    else if (const std::optional<SmallTalk> smallTalk = SmallTalk::Of(characterIndex))
        co_await smallTalk->Tell();
    else if (Talks::Talk* talk = listed.talks.For(characterIndex))
        co_await talk();
    else
        ToastManager::ShowToast("对话数据出现异常！");
}

bool CharacterBehavior::LacksFavor() const
{
    return !Character().IsWonOver();
}

Script CharacterBehavior::Recruit()
{
    if (LacksFavor())
    {
        co_await Story::Say(characterIndex, RecruitRefuseText());
        co_return;
    }
    co_await Story::Say(characterIndex, RecruitSuccessText());
    GameParty::RecruitCharacter(characterIndex);
}

std::string CharacterBehavior::RecruitSuccessText() const
{
    return "既然你开口了，我就助你一臂之力！";
}

std::string CharacterBehavior::RecruitRefuseText()
{
    return "抱歉，我还不能加入你们……" + GameConfig::GetConspicuousText("(※好感度不够)");
}
