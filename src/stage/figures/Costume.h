#pragma once

#include "Geometry.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace stage
{

// What somebody wears and in which dyes, worked out from figures/dresses.tsv. What a row doesn't say, it has
// from the row that its column `like` names; where a cell leaves a choice ("高髻|双环"), the name decides.
//
// A name without a row takes the first of these that exists: the row with the longest name that it begins
// with; the row for what follows its first _; the longest pattern ("*婆") that it contains. A skin is a row
// that says only what it changes: "岩刚/红斧" is one of 岩刚, "/弓" one for anybody, so 强盗弓 is 强盗 in
// the skin 弓.
class Costume
{
public:
    Costume(const std::string& name_, const std::vector<std::string>& skins);

    // Whether the name, or what follows a _ in it, is a row's, alone or with a skin ("强盗弓"). If not,
    // another row stands in for it.
    static bool Exists(const std::string& name);
    // All rows but skins and patterns, in the order of the table: also kinds of people (男子) and things.
    static std::vector<std::string> Names();
    static bool HasSkin(const std::string& name, const std::string& skin);
    // A row of figures/pigments.tsv; nothing if it has none of this name.
    static std::optional<Color> Pigment(const std::string& name);

    // "" if no row says anything, or "-".
    std::string Cell(const std::string& column) const;
    // The innermost first, as the columns stand in the table.
    std::vector<std::string> Garments() const;
    // As #rrggbb. `dye` is a pigment, or a column such as &robe without the &. It may end with -deep or
    // -pale, for a shade of that.
    std::string Dye(const std::string& dye) const;
    // The rows it came from, the most specific first, but skins in the name itself ("强盗弓") last.
    const std::vector<std::string>& Rows() const { return rows; }

private:
    void Put(const std::string& row, std::vector<std::string>& from);

    std::string name;
    std::vector<std::string> rows;
    std::map<std::string, std::string> cells;
};

} // namespace stage
