#pragma once

#include "Component.h"
#include "state/progress/InheritData.h"

// One offer of the inheritance, and how often the player has taken it.
class InheritCell : public stage::Component
{
public:
    // Gets the present choice and the wanted count. True allows it.
    using Check = std::function<bool(const InheritData& oldData, unsigned count)>;

    // Begins with nothing taken.
    void Show(const InheritObject& offer, Check check);
    const InheritData& inheritData() const { return choice; }

protected:
    // False if the count isn't allowed; then nothing changes.
    bool Take(unsigned count);
    virtual void ShowOffer(const InheritObject& offer) = 0;
    virtual void ShowCount(unsigned count) = 0;

private:
    InheritData choice;
    Check callback;
};
