#pragma once

#include "tasks/GameTask.h"

// How errands go: people think of one every few days, the party hears them out, does it, and is
// thanked. What they are about stands in errands.tsv.
class Errands
{
public:
    // Something new that they want done; mostly nothing.
    static GameTaskPtr NewOffer(CharacterIndex client);
    // Writes a task's texts for its present step. What chance decides, it decides once.
    static void Tell(GameTask& task);

    static Script Offer(GameTaskPtr task);
    // Whether a thing that somebody is given is what it asks for.
    static bool Wants(const GameTask& task, const GameItem& thing);
    // Some leave it to the player what to hand in, unless it has been given already. Not ready if they think
    // better of it.
    static ScriptOf<bool> ChooseItems(GameTaskPtr task, GameItemPtr given = nullptr);
    // For an order, also one off a board: exactly as many fitting pieces as it wants become its items.
    static ScriptOf<bool> ChooseEquipment(GameTaskPtr task);
    // What is said when one step is done, and the step itself.
    static Script Finish(GameTaskPtr task);
    static void WinFavor(const GameTask& task);
    static void TakeBack(const GameTask& task);
};
