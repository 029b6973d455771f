#include "world/screens/ConveyCanvas.h"

#include "Button.h"
#include "Input.h"
#include "Label.h"
#include "PictureBox.h"
#include "config/GameConfig.h"
#include "config/Table.h"
#include "config/names/CityIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/ShortcutType.h"
#include "config/names/VariableIndex.h"
#include "config/registries/CityConfig.h"
#include "foundation/views/ToastManager.h"
#include "model/GameItem.h"
#include "state/GameData.h"
#include "state/PartyBag.h"
#include "state/PartyPlace.h"
#include "state/PartyScenes.h"
#include "state/PartyTasks.h"
#include "tasks/GameTask.h"
#include "world/screens/ActorController.h"

using namespace stage;

namespace
{

struct Area
{
    std::string name;
    std::vector<CityIndex> places;
};

const std::vector<Area>& Areas()
{
    static const auto areas =
        ReadTable<Area>("travel", {{Key("area"), &Area::name}, {"places", &Area::places}});
    return areas;
}

const ReadAtStart atStart([] { Areas(); });

// Looks only at the first of these tasks that the party has. 落霞山庄运货 counts only while the freight is
// under way.
GameTaskPtr TaskThatMustBeWalked()
{
    using enum GameTaskIndex;
    for (const GameTaskIndex index :
         {带顾梦瑶见萧凌云, 送顾梦瑶下山, 落霞山庄运货, 回双绝门, 钱巧莹的生活物资})
        if (const GameTaskPtr task = GameParty::GetAcceptTask(index))
        {
            const int freight = GameData::GetVariable(VariableIndex::落霞山庄运货);
            return index != 落霞山庄运货 || (freight >= 1 && freight <= 3) ? task : nullptr;
        }
    return nullptr;
}

} // namespace

class ConveyAreaView::CityButton : public Component
{
public:
    void ShowCity(CityIndex city_, Action<CityIndex> callback_)
    {
        city = city_;
        callback = std::move(callback_);
        const std::string name = CityConfig::GetCityName(city);
        Bind<Label>(Owner(), "地名").SetText(IsKnown() ? name : "？？？");
        auto& picture = Bind<PictureBox>(Owner(), "图");
        picture.ShowReduced("UIResource/舆图/城镇/" + name);
        picture.tint = IsKnown() ? Color{1, 1, 1, 1} : Color{0, 0, 0, 0.22f};
        BindObject(Owner(), "在此").SetActive(city == GameParty::CityIndex());
    }

private:
    void OnMade() override
    {
        Owner().Get<Button>().clicked.Add(
            [this]
            { IsKnown() ? Run(callback, city) : ToastManager::ShowToast("未到达过的地点无法进行传送！"); });
    }
    bool IsKnown() const { return std::ranges::count(GameParty::ExploredCity(), city) > 0; }

    CityIndex city = CityIndex::Null;
    Action<CityIndex> callback;
};

void ConveyAreaView::OnMade()
{
    cityButtons = {BindObject(Owner(), "各地"), "Prefab/UI/传送/传送地"};
}

void ConveyAreaView::ReloadView(const std::vector<CityIndex>& cityIndices, const Action<CityIndex>& callback)
{
    cityButtons.Show(cityIndices,
                     [&](CityButton& button, CityIndex city) { button.ShowCity(city, callback); });
}

void GameItem::ShowConvey()
{
    ConveyCanvas::ShowCanvans();
}

void ConveyCanvas::ShowCanvans()
{
    if (GameParty::InSecretPlace())
        return ToastManager::ShowToast("副本中无法进行传送！");
    if (const ActorController* avatar = ActorController::Current(); avatar && avatar->isBusy())
        return ToastManager::ShowToast("当前事件处理中，无法进行传送");
    ConveyCanvas& view = GetInstance();
    view.Show();
    view.ReloadView();
}

void ConveyCanvas::OnMade()
{
    conveyAreaViews = {BindObject(Owner(), "各方"), "Prefab/UI/传送/传送区域"};
    OnClick(Owner(), "关闭", [this] { Hide(); });
}

void ConveyCanvas::ReloadView()
{
    conveyAreaViews.Show(Areas(),
                         [](ConveyAreaView& view, const Area& area)
                         {
                             Bind<Label>(view.Owner(), "区域").SetText(area.name);
                             view.ReloadView(area.places, Convey);
                         });
    const int charms = GameParty::GetCountOfItem(ItemIndex::传送符);
    Bind<Label>(Owner(), "余符")
        .SetText("每次耗传送符一张，" +
                 (charms > 0 ? "现有" + std::to_string(charms) + "张" : "眼下没有，杂货铺有卖"));
}

bool ConveyCanvas::CheckConveyEnable(CityIndex place)
{
    if (const GameTaskPtr task = TaskThatMustBeWalked())
        ToastManager::ShowToast("当前任务（" + GameConfig::GetConspicuousText(task->title) +
                                "）不允许使用传送！");
    else if (place == GameParty::CityIndex())
        ToastManager::ShowToast("当前正在" + CityConfig::GetCityName(place) + "中，无需传送！");
    else
        return true;
    return false;
}

void ConveyCanvas::Convey(CityIndex place)
{
    if (!CheckConveyEnable(place))
        return;
    const GameItemPtr charm = MakeItem(ItemIndex::传送符);
    if (!GameParty::IsItemEnough(charm))
        return ToastManager::ShowToast("缺少" + charm->Name() + "，无法进行传送！");
    GameParty::LoseItem(charm);
    GameParty::CityIndex() = place;
    GameParty::RegionIndex() = GameParty::SubRegionIndex() = 0;
    GameParty::GotoCurrentScence();
}

bool ConveyCanvas::OnInput()
{
    return HideOrWalk(Input::ActionDown("Cancel") ||
                      ShortcutKeyManager::CheckKeysDown(ShortcutType::Transmit));
}
