#pragma once

#include "foundation/FunctionRef.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The texts of tables name people, places and things in marks, so that players read them by the names
// they go by now:
//
//     前往[永安城]，将[神鬼令]交给[洛婆婆]。
//     带{顾梦瑶}下山。
//     大战就在[明日黎明]。
//     [抚远镇时间+3]之前回来。
//
// What stands in brackets stands out, things in the colour of their grade; what stands in braces doesn't.
// Words that name nothing stay as they are. The last mark is the day three days after the one that a
// variable keeps.
struct Mark
{
    std::string_view words;
    bool standsOut;
};

// What a mark says to players.
std::string Worded(const Mark& mark);
// The whole text as they read it. Who has marks of their own answers for them first.
std::string Worded(std::string_view text, FunctionRef<std::optional<std::string>(const Mark&)> own);
std::string Worded(std::string_view text);

// What is wrong with the marks of a text, or "": one that isn't closed, or one that names nothing although it
// stands in braces or isn't plain prose, such as "[clent]"; or a line that nobody speaks, such as "hreo:
// 好。". Who has marks of their own says which they are.
std::string MarkProblem(std::string_view text, FunctionRef<bool(const Mark&)> isOwn);
std::string MarkProblem(std::string_view text);

// The lines of a cell that parts them by " / "; none for an empty one.
std::vector<std::string_view> LinesOf(std::string_view text);
