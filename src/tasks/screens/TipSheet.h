#pragma once

#include "Box.h"
#include "PointerTarget.h"

#include <optional>
#include <set>
#include <vector>

// The sheet on which the task tips stand, in one column or two. Cards that don't fit are on further pages, to
// which the wheel and a button lead; none is ever cut. Each page is as large as what is written on it, and
// only that keeps a click from the land.
class TipSheet : public stage::PointerTarget
{
public:
    float room = 0; // how long it may become
    // `kept` is the place of one that stands on every page, `news` of one that comes up by itself.
    void Show(std::vector<stage::Box*> cards, std::optional<std::size_t> kept,
              std::optional<std::size_t> news);

    bool OnWheel(float steps) override;

private:
    using Places = std::set<std::size_t>;
    struct Page
    {
        std::size_t first; // where it goes on
        Places cards;
    };

    void OnMade() override;
    void OnFrame() override;
    // Into pages.
    void Divide(std::optional<std::size_t> kept);
    // As many as fit beside the kept one; `next` is the first that doesn't.
    Places PageFrom(std::size_t& next, std::optional<std::size_t> kept) const;
    // In one column, if that holds them all, or else in two of much the same length. Returns what they take.
    stage::Vec2 Lay(const Places& page) const;
    // Column after column, each up to so long. Returns what they take, or nothing if there are too many.
    std::optional<stage::Vec2> Arrange(const Places& page, int columns, float length) const;
    std::size_t Current() const;
    void ShowCurrent();
    void LeafTo(std::size_t page);
    void Leaf(float steps);
    void Roll(float steps);

    std::vector<stage::Box*> cards;
    std::vector<Page> pages;
    // It is open at this card, in the next scene, too.
    static inline std::size_t openAt = 0;
    stage::Vec2 rim;   // around the cards
    float aboveIt = 0; // what the button takes of the room
    // The pointer and the frame when the wheel last leafed.
    stage::Vec2 rolledAt;
    long long rolledIn = 0;
    float rolled = 0; // since then, but not far enough to leaf again
};
