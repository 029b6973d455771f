#include "ui/run/TrialRewardCanvas.h"

#include "Button.h"
#include "foundation/effects/Growing.h"
#include "foundation/views/KeyWalk.h"
#include "foundation/views/ToastManager.h"
#include "state/GamePartyData.h"
#include "state/PartyBag.h"
#include "state/PartyRecord.h"
#include "state/progress/Trials.h"
#include "state/saves/GlobalDataManager.h"
#include "ui/run/TrialInheritView.h"
#include "ui/run/TrialRewardView.h"

using namespace stage;

void TrialRewardCanvas::ShowTrialRewards(int index, Action<> callback)
{
    const GameItemList pieces = Trials::Draw(index, GameParty::partyData->level);
    if (pieces.empty())
    {
        Log::Error("there is no trial ", index);
        return Run(callback);
    }
    GameParty::GainItemList(pieces);
    TrialRewardCanvas& view = GetInstance();
    view.index = index;
    view.callback = std::move(callback);
    view.Show();
    view.ShowView(pieces);
}

void TrialRewardCanvas::OnMade()
{
    Bind<TrialRewardView>(Owner(), "所得").callback = [this](const GameItemPtr& item, bool selected)
    {
        ShowKept(selected ? item : nullptr);
    };
    OnClick(Owner(), "确定", [this] { SaveAndExit(); });
}

bool TrialRewardCanvas::OnInput()
{
    KeyWalk::Step(Owner());
    return true;
}

void TrialRewardCanvas::ShowView(const GameItemList& trialRewardItems)
{
    settlementData = GlobalDataManager::GetSettlementData(GameParty::partyData->uuid);
    if (!settlementData)
        ToastManager::ShowToast("当前存档数据无效！");
    ShowKept(nullptr);
    Bind<TrialRewardView>(Owner(), "所得").ShowItems(trialRewardItems);
    GrowInTurn(BindObject(Owner(), "所得"), 0.8f);
    KeyWalk::Begin();
}

void TrialRewardCanvas::ShowKept(const GameItemPtr& marked)
{
    const GameItemPtr before = settlementData ? Trials::Kept(*settlementData, index) : nullptr;
    Bind<TrialInheritView>(Owner(), "传世").ShowItem(marked ? marked : before);
}

void TrialRewardCanvas::SaveAndExit()
{
    if (settlementData)
        Trials::Keep(*settlementData, index, Bind<TrialInheritView>(Owner(), "传世").gameItem());
    Hide();
    Run(std::exchange(callback, nullptr));
}
