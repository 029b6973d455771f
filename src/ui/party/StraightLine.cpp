#include "ui/party/StraightLine.h"

#include "Box.h"
#include "foundation/CommonTools.h"

void StraightLine::SetStraightLine(stage::Vec2 start, stage::Vec2 target)
{
    Owner().position = start;
    Owner().euler.z = CommonTools::AngleOf(target - start);
    Owner().Get<stage::Box>().SetLength(stage::Axis::Across, (target - start).Length());
}
