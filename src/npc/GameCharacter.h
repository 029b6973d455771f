#pragma once

#include "Picture.h"
#include "config/Names.h"
#include "foundation/Listeners.h"
#include "model/GameItem.h"

#include <memory>
#include <string>

class CharacterBehavior;
class GameActor;
class GameTask;
struct CharacterData;

// One person of the game, as this run has changed them.
class GameCharacter
{
public:
    explicit GameCharacter(CharacterIndex index_ = {}) : index(index_) {}

    int favorability = 0, favorabilityMax = 0; // now, and at its highest
    GameItemList carryItems, refeshCarryItems, randomCarryItems;
    int giftDay = -1;   // the day of the last present
    int gitfCount = 0;  // how many they got on that day
    int dataValue1 = 0; // how far their own story has come
    CharacterIndex index;
    std::shared_ptr<GameTask> randomTask;                           // the errand they have for the party
    int entrustTaskRefreshTime = 0, entrustTaskRefreshInterval = 0; // since when, and for how many steps

    // Nullptr for someone the tables don't know.
    const CharacterData* characterData() const;
    // As players read it; the conspicuous one has the tags that colour it.
    std::string Name() const { return GetName(index); }
    std::string conspicuousName() const { return GetConspicuousName(index); }
    static std::string GetName(CharacterIndex index);
    static std::string GetConspicuousName(CharacterIndex index);
    // Null for someone without a picture.
    stage::PicturePtr portrait(bool armed = false, const std::string& skin = {}) const;
    stage::PicturePtr smallPortrait() const;
    // Nullptr for those who never join the party.
    GameActor* actor() const;
    // What they do when the party deals with them.
    CharacterBehavior& behavior() const;

    // Favour: by how much they like the party, from -999 to 999.
    static constexpr int FavorabilityMax = 999;
    void ChangeFavorability(int value, bool showToast = true);
    // One toast for all of them.
    static void ChangeFavorability(const std::vector<CharacterIndex>& characterIndices, int value,
                                   bool showToast = true);
    // With the new value, after each ChangeFavorability.
    Listeners<int> favorChangeActions;
    // From 0, a stranger, to 4.
    int GetRelationshipLevel() const { return GetRelationshipLevel(favorability); }
    static int GetRelationshipLevel(int favorability);
    std::string GetRelationship() const { return GetRelationship(favorability); }
    static std::string GetRelationship(int favorability);
    static std::string GetRelationshipName(int level);
    // Likes the party enough to join it.
    bool IsWonOver() const;
    // Without a toast.
    void WinOver();

    // Presents.
    static constexpr int GitfCountMax = 3; // a day
    int GetCanGiftCount() const;
    void CountGift();
    // The kinds that they like: "美酒、字画".
    std::string GetLikeString() const;
    // All that they have to give away.
    GameItemList GetCarrayItems() const;
    // Removes this very piece; false if they don't have it any more. By value, since a reference into the
    // list would dangle once the pointer there is erased.
    bool RemoveCarrayItems(GameItemPtr item);

    // For a new run: their first favour, and fresh things to carry.
    void Init();
    void RefreshAllItems();
    // Restocks those of their things that come back every few days.
    void RefreshCarryItems();

    void RefreshEntrustTask();
    // Renews all errands whose time is over, but not for people who wait for the party to finish one.
    static void CheckRefreshEntrustTask();

    static constexpr auto SavedFields()
    {
        return Fields(Saved{"favorability", &GameCharacter::favorability},
                      Saved{"favorabilityMax", &GameCharacter::favorabilityMax},
                      Saved{"carryItems", &GameCharacter::carryItems},
                      Saved{"refeshCarryItems", &GameCharacter::refeshCarryItems},
                      Saved{"randomCarryItems", &GameCharacter::randomCarryItems},
                      Saved{"giftDay", &GameCharacter::giftDay},
                      Saved{"gitfCount", &GameCharacter::gitfCount},
                      Saved{"dataValue1", &GameCharacter::dataValue1}, Saved{"index", &GameCharacter::index},
                      Saved{"randomTask", &GameCharacter::randomTask},
                      Saved{"entrustTaskRefreshTime", &GameCharacter::entrustTaskRefreshTime},
                      Saved{"entrustTaskRefreshInterval", &GameCharacter::entrustTaskRefreshInterval});
    }
};
