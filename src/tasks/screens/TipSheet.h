#pragma once

#include "Box.h"
#include "PointerTarget.h"

#include <optional>
#include <set>
#include <vector>

// The sheet on which the task tips stand, in one column or two. Cards that don't fit are on further pages, to
// which the wheel and a button lead; none is ever cut.
class TipSheet : public stage::PointerTarget
{
public:
    float room = 0; // how long it may become
    // `kept` is the place of one that stands on every page.
    void Show(std::vector<stage::Box*> cards, std::optional<std::size_t> kept);

    bool OnWheel(float steps) override;

private:
    using Page = std::set<std::size_t>; // places of cards

    void OnMade() override;
    void Leaf(int by);
    // Column after column. Returns what they take, or nothing if there are too many.
    std::optional<stage::Vec2> Place(const Page& page) const;

    std::vector<stage::Box*> cards;
    std::vector<Page> pages;
    // The next scene opens at the same one.
    static inline int current = 0;
    stage::Vec2 rim; // around the cards
};
