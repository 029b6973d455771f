#pragma once

#include "Drawn.h"
#include "Picture.h"
#include "TextBlock.h"
#include "dungeon/SecretPlaceLot.h"

// One lot as a pane of a lantern: leather in the hue of the place while it is hidden, amber when the party
// can go there, bright paper once it has been there. It follows its record by itself.
class LotView : public stage::Drawn
{
public:
    // The lots' pictures are drawn with this many pixels to a unit of the world.
    static constexpr float pixelsPerUnit = 84;
    static std::string PathOf(std::string_view picture)
    {
        return "UIResource/UI素材/副本素材/" + std::string(picture);
    }

    // For words on bright paper, or on anything else.
    static stage::TextStyle TitleStyle(bool onPaper);

    LotView(SecretPlaceLot lot_, stage::Color rock_) : lot(lot_), rock(rock_) {}
    void Draw(stage::Painter& painter, const stage::Affine& place) override;

private:
    // A change of these gives it a new look.
    struct Look
    {
        SecretPlaceLotType type{};
        int exploreState = -1;
        bool hasOffer = false;

        friend bool operator==(const Look&, const Look&) = default;
    };

    struct Pane
    {
        stage::PicturePtr picture;
        stage::Color dye;
        float lamp = 0; // brightness of the lamp behind it
        stage::PicturePtr emblem, aura;
        stage::Rect emblemArea;
        stage::TextBlock title;
    };

    void OnMade() override;
    void OnLateFrame() override;
    void RefreshLotSprite();
    Pane PaneNow() const;
    void ShowEmblem();
    void ShowThatItWasEmpty();
    void DrawPane(stage::Painter& painter, const stage::Affine& inPixels, const Pane& drawn,
                  float alpha) const;

    const SecretPlaceLot lot;
    const stage::Color rock;
    Look look;
    Pane pane, paneBefore;
    float lit = 1; // how far `pane` has faded in over `paneBefore`, 0 to 1
    stage::Object* glow = nullptr;
};
