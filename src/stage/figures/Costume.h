#pragma once

#include "Geometry.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace stage
{

// What somebody wears and in which dyes, worked out from figures/dresses.tsv. A row
// takes from the row it is `like` what it doesn't say itself, and where a cell leaves a
// choice ("高髻|双环") the name decides.
//
// Whoever has no row takes the one with whose name his own begins, or goes on behind a _;
// else the longest pattern ("*婆") that it holds. A skin ("红斧") is a row "岩刚/红斧", or
// "/弓" for anybody, that says what it changes: a 强盗弓 is a 强盗 in the skin 弓.
class Costume
{
public:
    Costume(const std::string& name_, const std::vector<std::string>& skins);

    // Whether this names a row, or one and its skin, so that nobody else steps in.
    static bool Exists(const std::string& name);
    // Everybody with a row of their own, in the order of the table.
    static std::vector<std::string> Names();
    static bool HasSkin(const std::string& name, const std::string& skin);
    // A row of figures/pigments.tsv; nothing if it has none of this name.
    static std::optional<Color> Pigment(const std::string& name);

    // "" if no row says anything, or "-".
    std::string Cell(const std::string& column) const;
    // The innermost first, as the columns stand in the table.
    std::vector<std::string> Garments() const;
    // As #rrggbb. A dye is a column with & or a pigment; "robe-deep" and "robe-pale" are
    // shades of "robe".
    std::string Dye(const std::string& dye) const;
    // The rows it came from, the most particular first.
    const std::vector<std::string>& Rows() const { return rows; }

private:
    void Put(const std::string& row, std::vector<std::string>& from);

    std::string name;
    std::vector<std::string> rows;
    std::map<std::string, std::string> cells;
};

} // namespace stage
