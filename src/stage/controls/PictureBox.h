#pragma once

#include "ControlFace.h"
#include "Drawn.h"
#include "Picture.h"

namespace stage
{

// A picture that fills the box of its object, or only a share of it, as in a progress bar.
// Without a picture and a frame it is a plain field of its tint.
class PictureBox : public Drawn
{
public:
    PicturePtr picture;
    void Show(std::string_view path)
    {
        picture = Pictures::Load(path);
        awaited.clear();
    }
    // For a small cell among many: loads the picture about as fine as the box needs in this window. Each
    // frame loads only one such picture, so it may take some frames to show; until then the box has none.
    void ShowReduced(std::string_view path);
    // The same for small pictures in full size, of which up to a dozen are loaded in each frame.
    void ShowInTurn(std::string_view path);
    // Off while a single screenshot is taken: there is no later frame in which waiting pictures could come.
    static inline bool takesTurns = true;
    // Drawn beneath the picture.
    ControlFace frame;
    // The distance that the picture keeps to the edges of the box.
    float inset = 0;
    Color tint;
    // As large as the box allows, but never out of shape.
    bool keepsShape = false;

    enum class Fill
    {
        All,
        FromLeft,
        FromRight,
        FromBelow,
        FromAbove,
        Round // clockwise from the top
    };
    Fill fill = Fill::All;
    // The share that shows, 0 to 1.
    float amount = 1;

    // Makes the box as large as the picture.
    void TakeNativeSize();
    void Draw(Painter& painter, const Affine& place) override;

private:
    void OnMade() override;
    void TakeAwaited();

    std::string awaited; // the path of a picture that is still to come
    bool comesReduced = false;
};

} // namespace stage
