#include "world/MaskTilemap.h"

#include "Find.h"
#include "Object.h"
#include "state/PartyPlace.h"
#include "world/Rings.h"

namespace
{

stage::Routine Explore(GridPos centre, int radius, bool async)
{
    for (int steps = 0; steps <= radius; ++steps)
    {
        for (const GridPos pos : Ring(centre, steps))
            MaskTilemap::SetPosExplored(pos);
        if (async && steps > 0)
            co_await stage::Seconds(0.01f);
    }
}

} // namespace

bool MaskTilemap::CheckPosExplored(GridPos pos)
{
    const auto* column = stage::Find(exploredDic, pos.x);
    const bool* explored = column ? stage::Find(*column, pos.y) : nullptr;
    return explored && *explored;
}

void MaskTilemap::SetPosExplored(GridPos pos, bool explored)
{
    exploredDic[pos.x][pos.y] = explored;
}

void MaskTilemap::UpdateMask(bool async)
{
    if (Owner().Showing())
        Owner().Run(Explore(GameParty::Pos(), exloreRadius, async));
}
