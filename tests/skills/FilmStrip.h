#pragma once

#include "Camera.h"
#include "Pixels.h"
#include "Sprite.h"
#include "Stage.h"

#include <algorithm>

// Pictures of a performance, side by side in one file.
class FilmStrip
{
public:
    // Looks at a place of the ground, before plain paper.
    FilmStrip(stage::Object& ground, stage::Vec2 centre)
    {
        stage::Object& eye = ground.AddChild("camera");
        eye.position = centre;
        eye.Add<stage::Camera>().halfHeight = 1.9f;
        stage::Object& paper = eye.AddChild("paper");
        paper.position.z = 50;
        paper.scale = {2000, 2000};
        paper.Add<stage::Sprite>(stage::Pictures::White()).tint = stage::Color::Hex(0xe9d5a6);
    }

    void Take() { pictures.push_back(stage::Stage::Paint()); }

    // Twelve of them at most, evenly chosen.
    void Write(const std::string& file) const
    {
        const int all = static_cast<int>(pictures.size()), count = std::min(all, 12), across = 4;
        const int width = pictures.front().width, height = pictures.front().height;
        stage::Pixels sheet(across * (width + 2), (count + across - 1) / across * (height + 2), 0xff000000);
        for (int i = 0; i < count; i++)
            for (int y = 0; y < height; y++)
                std::copy_n(&pictures[static_cast<std::size_t>(i * all / count)]
                                 .data[static_cast<std::size_t>(y * width)],
                            width, &sheet.At(i % across * (width + 2), i / across * (height + 2) + y));
        sheet.WritePng(file);
    }

private:
    std::vector<stage::Pixels> pictures;
};
