#include "TabbedText.h"

#include "Log.h"
#include "Resources.h"

namespace stage
{

// Spreadsheets put some cells in quotes when they save them.
static std::string_view Unquoted(std::string_view cell)
{
    const bool quoted = cell.size() > 1 && cell.front() == '"' && cell.back() == '"';
    return quoted ? cell.substr(1, cell.size() - 2) : cell;
}

TabbedText::TabbedText(std::string path_) : path(std::move(path_)), text(Resources::Text(path))
{
    // Skips the byte-order mark with which some spreadsheets begin a file.
    if (text.starts_with("\xEF\xBB\xBF"))
        position = 3;
}

std::string_view TabbedText::Cell(std::size_t column) const
{
    return column < cells.size() ? cells[column] : std::string_view();
}

void TabbedText::Refuse(std::string_view column, std::string_view problem) const
{
    Log::Error(path, ":", line, ": ", column, column.empty() ? "" : ": ", problem);
}

// Splits the next line into cells, skipping blank lines and comments.
bool TabbedText::NextRow()
{
    while (position < text.size())
    {
        std::string_view rest = std::string_view(text).substr(position);
        rest = rest.substr(0, rest.find('\n'));
        position += rest.size() + 1;
        line++;
        if (rest.ends_with('\r'))
            rest.remove_suffix(1);
        if (rest.find_first_not_of("\t ") == rest.npos || rest.front() == '#')
            continue;

        cells.clear();
        for (std::size_t tab = 0; tab != rest.npos; rest.remove_prefix(tab == rest.npos ? 0 : tab + 1))
        {
            tab = rest.find('\t');
            cells.push_back(Unquoted(rest.substr(0, tab)));
        }
        return true;
    }
    return false;
}

} // namespace stage
