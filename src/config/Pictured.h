#pragma once

#include "Picture.h"
#include "config/Table.h"

// A column whose words name pictures, or folders of them, below this folder of UIResource/:
// Pictured<Face>({"trees", &Face::trees}, "舆图/草木/").
template <class Row>
Column<Row> Pictured(Column<Row> column, std::string_view folder)
{
    const auto isThere = [folder](std::string_view word)
    {
        const std::string path = "UIResource/" + std::string(folder) + std::string(word);
        return stage::Pictures::Exists(path) || !stage::Pictures::In(path).empty();
    };
    return Checked(std::move(column), isThere);
}
