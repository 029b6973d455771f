#pragma once

#include "tasks/GameTask.h"

// How errands go: people think of one now and then, the party hears them out, does it, and is
// thanked. What they are about stands in errands.tsv.
class Errands
{
public:
    // Something new that the client wants done; mostly nothing.
    static GameTaskPtr NewOffer(CharacterIndex client);
    // Writes a task's texts for its present step. For a new task it also draws what is random; later calls
    // leave that as it is.
    static void FillIn(GameTask& task);

    static Script Offer(GameTaskPtr task);
    // Whether a thing that the player gives away is what the task asks for.
    static bool Wants(const GameTask& task, const GameItem& thing);
    // Lets the player choose what to hand in, if the task leaves that open and nothing was `given`. False if
    // they choose nothing, or not as many pieces as an order wants. Also for orders from a bounty board.
    static ScriptOf<bool> ChooseItems(GameTaskPtr task, GameItemPtr given = nullptr);
    // Plays what is said at the end of a step, and completes the step.
    static Script Finish(GameTaskPtr task);
    // The client's favour for an errand that is done. GameTask::StepIndexIncrease calls it.
    static void WinFavor(const GameTask& task);
    // For an errand that is given up: takes the goods that the party carries for it.
    static void TakeBack(const GameTask& task);
};
