#pragma once

#include "config/Names.h"

// Whoever is spoken to for the first time is pleased, once. Asked for when the talk begins, paid when it
// is over.
class FirstTalk
{
public:
    explicit FirstTalk(CharacterIndex with_);
    explicit operator bool() const { return first; }
    void Reward() const;
    void Reward(int favor) const;

private:
    CharacterIndex with;
    bool first;
};
