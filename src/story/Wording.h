#pragma once

#include "foundation/FunctionRef.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Texts can name people, places and things in marks. Players read the names that these have at that
// point of the story:
//
//     前往[永安城]，将[神鬼令]交给[洛婆婆]。
//     带{顾梦瑶}下山。
//     大战就在[明日黎明]。
//     [抚远镇时间+3]之前回来。
//
// Marks in brackets stand out, things in the colour of their grade; marks in braces don't. Words that name
// nothing stay as they are. The last mark above becomes the date three days after the time that the variable
// keeps.
struct Mark
{
    std::string_view words;
    bool standsOut;
};

// The text that players read in place of a mark.
std::string Worded(const Mark& mark);
// The whole text as players read it. `own` is asked first about each mark, and gives nothing for those that
// aren't the caller's own.
std::string Worded(std::string_view text, FunctionRef<std::optional<std::string>(const Mark&)> own);
std::string Worded(std::string_view text);

// Says what is wrong with a text; "" if nothing is. Finds marks that aren't closed, and lines with an unknown
// speaker, such as "hreo: 好。". Every mark must name something, unless it is Chinese prose in brackets.
// `isOwn` tells which marks are the caller's own.
std::string MarkProblem(std::string_view text, FunctionRef<bool(const Mark&)> isOwn);
std::string MarkProblem(std::string_view text);

// The lines of a table's cell, which are separated by " / "; none for an empty cell.
std::vector<std::string_view> LinesOf(std::string_view text);
