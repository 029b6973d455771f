#pragma once

#include "config/Names.h"
#include "state/screens/RunScene.h"

class CityBackgroundView;
class PuppetStage;
class SceneCharacterView;

// A city, a village or a sect: its picture, the people who are there, its shops and gates, and the story
// that it has to tell. All of it follows from the state of the run. Stories may call the static functions
// also when this scene doesn't show: then nothing is redrawn.
class CitySceneManager : public RunScene
{
public:
    static void ReloadScene();
    static void ReloadBackgroundImage();
    static void LoadSceneCharacters();
    // The music of the place.
    static void PlayBGM();

    // One level out: from the hall to the street, from there to the map.
    static void LeaveCity();
    // To the hall, the forge, the forbidden ground, if the gate lets the party in. Also starts the story that
    // waits there.
    static void GotoMainRegion();
    // The same without asking the gate.
    static void EnterMainRegion();
    // To a quarter of a city, or to a part of the current region, without starting a story there. The game
    // doesn't call these yet.
    static void GotoWestRegion() { GotoQuarter(2); }
    static void GotoEastRegion() { GotoQuarter(3); }
    static void GotoRichRegion() { GotoQuarter(4); }
    static void GotoSubRegion(int index);
    // Starts the story that city_scripts.tsv has for the place now, if any.
    static void CheckCityEvent();

private:
    void OnMade() override;
    void OnStart() override;
    void OnLateFrame() override;
    void OnFreeInput() override;
    // Above the tavern's sign.
    TipsPlace PlaceOfTips() const override { return {.room = 515}; }

    // Lets the party's leader walk in at the roadside, unless they stand there already.
    void ShowLeader();

    static void GotoQuarter(int region);
    static void ShowShopView(ShopType shop);
    static void ShowRewardTaskView();

    static inline stage::Handle<CitySceneManager> instance;
    CityBackgroundView* backgroundView = nullptr;
    PuppetStage* roadside = nullptr;
    SceneCharacterView* sceneCharacterView = nullptr;
};
