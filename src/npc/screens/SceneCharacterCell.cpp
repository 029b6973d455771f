#include "npc/screens/SceneCharacterCell.h"

#include "Box.h"
#include "Button.h"
#include "Figure.h"
#include "Label.h"
#include "Pointer.h"
#include "Templates.h"
#include "Time.h"
#include "foundation/telling/InteractiveSelectView.h"
#include "foundation/telling/Script.h"
#include "npc/CharacterData.h"
#include "state/PartyTasks.h"
#include "tasks/GameTask.h"

#include <algorithm>

using stage::Bind;
using stage::BindObject;

void SceneCharacterCell::OnMade()
{
    puppet = &Bind<stage::Figure>(Owner(), "人");
    puppet->atRest = true;
    Owner().Get<stage::Button>().clicked.Add(
        [this]
        {
            InteractiveSelectView::addressed = Owner().Get<stage::Box>();
            Run(clickAction, *shown);
        });
}

void SceneCharacterCell::ShowCharacter(GameCharacter& character)
{
    shown = &character;
    puppet->Dress(CharacterData::Of(character.index)->Look());
    Bind<stage::Label>(Owner(), "姓名").SetText(character.Name());
    favorChangeAction =
        character.favorChangeActions.Add(*this, [this](int favorability) { ShowFavor(favorability); });
    ShowFavor(character.favorability);

    BindObject(Owner(), "任务标记").SetActive(!GameParty::GetTasksWith(character.index).empty());
    BindObject(Owner(), "委托标记").SetActive(character.randomTask != nullptr);
    BindObject(Owner(), "招募标记").SetActive(character.actor() != nullptr);
}

void SceneCharacterCell::ShowFavor(int favorability)
{
    Bind<stage::Label>(Owner(), "关系").SetText(GameCharacter::GetRelationship(favorability));
    Bind<stage::Label>(Owner(), "好感度").SetText(std::to_string(favorability));
}

// The person under the pointer or the arrow keys is lit. While the party deals with somebody, the others are
// dimmed.
void SceneCharacterCell::OnFrame()
{
    constexpr float fade = 0.2f; // seconds
    stage::Handle<stage::Box>& addressed = InteractiveSelectView::addressed;
    if (!Script::Running())
        addressed = {};
    const stage::Button& button = Owner().Get<stage::Button>();
    stage::Box& box = Owner().Get<stage::Box>();
    const bool isAddressed = addressed.Get() == &box;
    const bool lit = isAddressed || stage::Pointer::IsOver(button) || stage::Control::UnderKeys() == &button;

    const float step = stage::Time::FrameSeconds() / fade;
    const bool isAside = InteractiveSelectView::IsOverSomebody() && !isAddressed;
    shade = std::clamp(shade + (isAside ? step : -step), 0.f, 1.f);
    Bind<stage::Box>(Owner(), "光").tint.a = lit ? 1 : 0.55f * (1 - shade);
    for (const char* sign : {"名牌", "印记"})
        Bind<stage::Box>(Owner(), sign).tint.a = 1 - 0.4f * shade;
    constexpr stage::Color byDay{0.93f, 0.87f, 0.74f, 0.5f}, byNight{0.07f, 0.08f, 0.17f, 0.55f};
    puppet->mist = (isNight ? byNight : byDay) * stage::Color{1, 1, 1, shade};
}
