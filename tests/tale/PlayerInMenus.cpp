// What the player does on the title and behind the menu bar.

#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/ShortcutType.h"
#include "config/registries/CityConfig.h"
#include "foundation/views/LoadingCanvas.h"
#include "npc/GameCharacter.h"
#include "state/GameParty.h"
#include "state/progress/StarDiskDraft.h"
#include "state/saves/SaveData.h"
#include "state/saves/SaveManager.h"
#include "story/Deeds.h"
#include "tale/Player.h"

namespace
{

constexpr const char* firstSlot = "存档1";

// All that a save would keep, but for when it was made.
std::string State()
{
    // Reads all variables first: the save holds only those that have been read or set.
    for (const VariableIndex variable : Members<VariableIndex>())
        Story::Get(variable);
    SaveData save = SaveManager::CreateSaveData();
    save.saveTime = 0;
    return SerializeObject(save);
}

// Without the seconds played, which go on meanwhile.
std::string Timeless(std::string state)
{
    const std::size_t from = state.find("\"gameDuration\"");
    return state.erase(from, state.find_first_of(",}", from) - from);
}

void ExpectTheSame(const std::string& saved, const std::string& loaded)
{
    constexpr std::size_t around = 120;
    const auto at = static_cast<std::size_t>(std::ranges::mismatch(saved, loaded).in1 - saved.begin());
    const std::size_t from = at - std::min(at, around);
    if (saved != loaded)
        throw Stuck("saved " + saved.substr(from, 2 * around) + "\nloaded " +
                    loaded.substr(from, 2 * around));
}

} // namespace

void Player::BeginRun(std::string_view difficulty, const Answers& inherited)
{
    const Step step(*this, "begin a run");
    hand.Click("开始");
    hand.ClickSaying("难度", difficulty);
    driver.WaitFor([] { return !LoadingCanvas::isLoading(); });
    for (const std::string& words : inherited)
        hand.ClickSaying("继承Canvas", words);
    hand.Click("继承Canvas/完成");
    if (!driver.WaitFor([] { return GameParty::gameStart; }))
        throw Stuck("it doesn't begin");
    Settle();
}

void Player::SaveQuitAndLoad()
{
    const Step step(*this, "save, quit and load");
    Save();
    const std::string saved = Timeless(State());
    QuitToTitle();
    Load();
    ExpectTheSame(saved, Timeless(State()));
}

void Player::Save()
{
    const Step step(*this, "save", {"确定"});
    hand.Click("系统");
    hand.Click("保存");
    hand.ClickSaying("存档Canvas", firstSlot);
    Settle();
    if (driver.Shows("存档Canvas"))
        throw Stuck("the game isn't saved");
    hand.Click("继续");
}

void Player::QuitToTitle()
{
    const Step step(*this, "quit to the title");
    hand.Click("系统");
    hand.ClickSaying("系统界面", "标题");
    hand.ClickSaying("AlertCanvas", "确定");
    hand.Find("开始");
}

void Player::Load()
{
    const Step step(*this, "load");
    hand.Click("读取");
    hand.ClickSaying("读取存档Canvas", firstSlot);
    if (!driver.WaitFor([] { return GameParty::gameStart; }))
        throw Stuck("it doesn't load");
    Settle();
}

void Player::Use(CharacterIndex who, const GameItemList& items)
{
    constexpr int rightButton = 1;
    const Step step(*this, Named("open the bag for", who));
    Press(ShortcutType::Backpack);
    hand.ClickSaying("个人信息Canvas", GameCharacter::GetName(who));
    for (const GameItemPtr& item : items)
    {
        hand.ClickItem("物品", item, rightButton);
        Settle();
    }
    hand.Click("关闭");
    Settle();
}

void Player::RaiseStar(StarDiskIndex star)
{
    const Step step(*this, Named("raise", star));
    const int points = StarDiskDraft().FreePoints();
    Press(ShortcutType::StarDisk);
    for (const std::string_view button : {NameOf(star), {"升级"}, {"保存"}, {"关闭"}})
        hand.Click(button);
    Settle();
    if (StarDiskDraft().FreePoints() == points)
        throw Stuck("it stays as it was");
}

void Player::Field(CharacterIndex who)
{
    const Step step(*this, Named("field", who));
    const std::vector<CharacterIndex> places = GameParty::EmbattleIndexList();
    const auto free = std::ranges::find(places, CharacterIndex::Null) - places.begin();
    const auto& members = GameParty::GameCharacters();
    const auto member = std::ranges::find(members, who, &GameCharacter::index) - members.begin();
    Press(ShortcutType::Queue);
    Settle();
    hand.Drag(*hand.Find("众人").Children().at(static_cast<std::size_t>(member)),
              hand.Find("阵位" + std::to_string(free)));
    if (std::ranges::count(GameParty::EmbattleIndexList(), who) == 0)
        throw Stuck("they stay behind");
    hand.Click("关闭");
    Settle();
}

void Player::TravelTo(CityIndex place, const Answers& answers)
{
    if (GameParty::CityIndex() == place)
        return LeaveHall();
    if (GameParty::GetCountOfItem(ItemIndex::传送符) == 0)
        return GoTo(place, answers);
    const auto travel = [&]
    {
        // Errands of his own may have led him there before this step.
        if (GameParty::CityIndex() == place)
            return LeaveHall();
        Press(ShortcutType::Transmit);
        hand.ClickSaying("传送Canvas", CityConfig::GetCityName(place));
        if (!driver.WaitFor([this] { return !driver.Shows("传送Canvas"); }, 3))
        {
            if (!earns)
                throw Stuck(driver.Text("ToastCanvas"));
            // With plans of his own he may have a task that forbids this way of travelling.
            hand.Click("关闭");
            return WalkTo(CityConfig::GetCityPos(place).value());
        }
        Settle();
    };
    Do(Named("travel to", place), answers, travel);
}
