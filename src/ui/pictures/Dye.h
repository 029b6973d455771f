#pragma once

#include "Geometry.h"
#include "Pixels.h"

#include <string>
#include <string_view>

// The colours of a piece of leather: its own, and one beside it for fittings.
struct Dye
{
    stage::Color main, companion;

    // The dye that suits a word in the name (fire is red, frost pale); else any, but always the same for
    // this name.
    static Dye Of(std::string_view name);
    // The name of a pigment in figures/pigments.tsv. One that isn't there is logged, and the colour stays as
    // it was.
    Dye WithMain(const std::string& pigment) const;
    Dye WithCompanion(const std::string& pigment) const;
    // Colours a picture that is drawn in the inks of UIResource/形状: red becomes the dye,
    // green its companion, blue the light behind the leather. Greys stay.
    stage::Pixels On(stage::Pixels shape) const;
};
