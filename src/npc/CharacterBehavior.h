#pragma once

#include "foundation/telling/Script.h"
#include "npc/GameCharacter.h"

#include <functional>

// How a present or a request goes on after its script in Talks.inc: as usual, as usual but without thanks for
// the present, or not at all, since the script has dealt with it.
enum class Consent
{
    Yes,
    YesWithoutWords,
    Done
};

// What somebody does when the party deals with them: the menu, and what lies behind each of its entries.
// This class serves most people; a few have one derived from it. It holds only their index: what changes is
// in their GameCharacter, in the tasks and in the story's variables.
class CharacterBehavior
{
public:
    explicit CharacterBehavior(CharacterIndex index) : characterIndex(index) {}
    virtual ~CharacterBehavior() = default;
    // The behaviour of this person, which lives as long as the game runs.
    static CharacterBehavior& Of(CharacterIndex index);

    // The menu, or the scene that Talks.inc puts in its place.
    Script ShowInteractiveView();
    // Tells the first of these that applies now: a question for their whole place, a row of small talk, a
    // script of their own.
    Script TalkWith();
    Script LookOver();
    // Doesn't ask whether they take another present today (GameCharacter::GetCanGiftCount).
    Script GiveGift();
    Script AskForItem();
    virtual Script Recruit();
    // For somebody who can join the party: true if they like it too little for that.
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
        std::string seal; // the path of the seal before the text, as beside their name in the street
    };
    Script ShowMenu();
    std::vector<Entry> Menu();
    bool IsAwaitedByStory() const;
    void AddTasks(std::vector<Entry>& menu) const;
    // Looks at them in the mirror that reveals demons.
    Script UseMirror();
    Script UnmaskWuGuangMin();
    // Runs the script that Talks.inc has for this present or request; Yes if there is none.
    ScriptOf<Consent> GiveGiftCheck(ItemIndex gift) const;
    ScriptOf<Consent> AskForItemCheck(ItemIndex item) const;
    bool Likes(const GameItem& gift) const;
    Script Accept(GameItemPtr gift, bool saysThanks);
    bool WillPart(const GameItem& item) const;
    void HandOver(const GameItemPtr& item);

    static std::unique_ptr<CharacterBehavior> CreateCharacterBehavior(CharacterIndex index);
};
