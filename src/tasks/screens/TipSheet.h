#pragma once

#include "Box.h"
#include "PointerTarget.h"

#include <optional>
#include <set>
#include <vector>

// The sheet on which the task tips stand, in one column or two. Cards that don't fit are on further pages,
// to which the wheel and a button lead. Each page is only as large as its cards. Clicks between them go to
// the map.
class TipSheet : public stage::PointerTarget
{
public:
    float room = 0; // how long it may become
    // `kept` is the index of a card that stands on every page, `news` that of one whose page is opened.
    void Show(std::vector<stage::Box*> cards, std::optional<std::size_t> kept,
              std::optional<std::size_t> news);

    bool OnWheel(float steps) override;

private:
    using Places = std::set<std::size_t>;
    struct Page
    {
        std::size_t first; // its first card, apart from the kept one
        Places cards;
    };

    void OnMade() override;
    void OnFrame() override;
    // Into pages.
    void Divide(std::optional<std::size_t> kept);
    // The kept card and as many from `next` on as fit beside it. Moves `next` to the first that doesn't.
    Places PageFrom(std::size_t& next, std::optional<std::size_t> kept) const;
    // Arranges the cards in one column if they fit, or else in two of about the same length. Returns the
    // size that they take.
    stage::Vec2 Lay(const Places& page) const;
    // Fills up to so many columns, each up to `length` or with a single longer card. Returns the size that
    // the cards take, or nothing if they don't fit.
    std::optional<stage::Vec2> Arrange(const Places& page, int columns, float length) const;
    std::size_t Current() const;
    void ShowCurrent();
    void LeafTo(std::size_t page);
    void Leaf(float steps);
    void Roll(float steps);

    std::vector<stage::Box*> cards;
    std::vector<Page> pages;
    // The page with this card is open. Static, so that it is open in the next scene, too.
    static inline std::size_t openAt = 0;
    stage::Vec2 rim;   // around the cards
    float aboveIt = 0; // height of the button above the sheet; 0 while it is hidden
    // Where the pointer was, and in which frame, when the sheet last heard the wheel.
    stage::Vec2 rolledAt;
    long long rolledIn = 0;
    float rolled = 0; // part of a wheel step, too little yet to turn a page
};
