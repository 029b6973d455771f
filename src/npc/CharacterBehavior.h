#pragma once

#include "foundation/telling/Script.h"
#include "npc/GameCharacter.h"

#include <functional>

// What somebody does with a present, or when they are asked for something.
enum class Consent
{
    Yes,
    YesWithoutWords,
    No
};

// What somebody does when the party deals with them: the menu, and what lies behind each of its
// entries. This one serves everybody; a few have ways of their own. It keeps nothing but whom it is
// about: what changes stands in their record, in the tasks and in the story.
class CharacterBehavior
{
public:
    explicit CharacterBehavior(CharacterIndex index) : characterIndex(index) {}
    virtual ~CharacterBehavior() = default;
    // There is one for each, as long as the game runs.
    static CharacterBehavior& Of(CharacterIndex index);

    // The menu, or the scene that Talks.inc puts in its place.
    Script ShowInteractiveView();
    // The first there is of: a question for their whole place, a row of small talk, a script of their own.
    Script TalkWith();
    Script LookOver();
    Script GiveGift();
    Script AskForItem();
    virtual Script Recruit();
    // They would come along, if only they liked the party better.
    virtual bool LacksFavor() const;
    static std::string RecruitRefuseText();

protected:
    GameCharacter& Character() const;

    virtual std::string AskForSuccessText(const GameItem& item) const;
    virtual std::string AskForRefuseText(const GameItem& item) const;
    virtual std::string RecruitSuccessText() const;

    const CharacterIndex characterIndex;

private:
    struct Entry
    {
        std::string text;
        std::function<Script()> chosen;
        bool open = true;
        std::string seal; // a picture's path: what their name in the street is marked with for it
    };
    Script ShowMenu();
    std::vector<Entry> Menu();
    bool IsAwaitedByStory() const;
    void AddTasks(std::vector<Entry>& menu) const;
    // Holds the mirror up to them that shows who is a demon.
    Script UseMirror();
    Script UnmaskWuGuangMin();
    // What Talks.inc has for this present or this wish; Yes if it has nothing.
    ScriptOf<Consent> GiveGiftCheck(ItemIndex gift) const;
    ScriptOf<Consent> AskForItemCheck(ItemIndex item) const;
    bool Likes(const GameItem& gift) const;
    Script Accept(GameItemPtr gift, bool saysThanks);
    bool WillPart(const GameItem& item) const;
    void HandOver(const GameItemPtr& item);

    static std::unique_ptr<CharacterBehavior> CreateCharacterBehavior(CharacterIndex index);
};
