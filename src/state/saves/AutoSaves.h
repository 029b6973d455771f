#pragma once

#include "state/saves/StoredSave.h"

#include <cstdint>
#include <vector>

// The autosaves in their folder. Each new one gets a later time than all others and is named by it, so the
// names tell which is newer even if the clock was set back. A name without a time is that of a copy that
// somebody has made.
namespace AutoSaves
{

// The place of a new one.
class Place
{
public:
    Place();

    // Takes the next free place if another instance of the game has taken this one. If called again, replaces
    // what it has stored. May be done on another thread.
    bool Store(PreparedSave save);

private:
    std::int64_t time;
    bool isMine = false;
};

StoredSave Named(const std::string& file);

// The newest first, then the copies. Once there are `kept` whole ones, deletes each older one if a newer one
// of its run can be loaded and was played as long. So whoever has gone back to an earlier save still finds
// the further one. A save from outside a rift gives way only to another one from outside, as it is the way
// back for players stuck in a rift. Copies and files that can't be read now stay.
std::vector<SaveDataPreview> List(std::size_t kept);

} // namespace AutoSaves
