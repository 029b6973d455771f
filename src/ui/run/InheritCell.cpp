#include "ui/run/InheritCell.h"

void InheritCell::Show(const InheritObject& offer, Check check)
{
    choice = {offer, 0};
    callback = std::move(check);
    ShowOffer(offer);
    ShowCount(0);
}

bool InheritCell::Take(unsigned count)
{
    const bool allowed = callback(choice, count);
    if (allowed)
        choice.count = count;
    ShowCount(choice.count);
    return allowed;
}
