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

    // The menu.
    virtual Script ShowInteractiveView();
    // What they say stands in a script of their own, listed in Talks.inc.
    Script TalkWith();
    Script LookOver();
    Script GiveGift();
    Script AskForItem();
    virtual Script Recruit();
    static std::string RecruitRefuseText();

protected:
    GameCharacter& Character() const;

    // What is special about this present or this wish.
    virtual ScriptOf<Consent> GiveGiftCheck(GameItemPtr gift);
    virtual ScriptOf<Consent> AskForItemCheck(GameItemPtr item);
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
    };
    std::vector<Entry> Menu();
    void AddTasks(std::vector<Entry>& menu) const;
    // Holds the mirror up to them that shows who is a demon.
    Script UseMirror();
    Script UnmaskWuGuangMin();
    bool Likes(const GameItem& gift) const;
    Script Accept(GameItemPtr gift, bool saysThanks);
    bool WillPart(const GameItem& item) const;
    void HandOver(const GameItemPtr& item);

    static std::unique_ptr<CharacterBehavior> CreateCharacterBehavior(CharacterIndex index);
};
