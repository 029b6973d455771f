#include "Files.h"
#include "Log.h"
#include "Picture.h"
#include "Stage.h"
#include "config/SystemConfig.h"
#include "state/Game.h"

#include <algorithm>
#include <future>

int main()
{
    stage::Log::ToFile(stage::Files::DataFolder() + "/log.txt");
    const auto type = static_cast<std::size_t>(std::max(SystemConfig::WindowType(), 1));
    const auto& sizes = SystemConfig::ScreenSizeList;
    const auto& [width, height] = sizes[std::min(type, sizes.size()) - 1];
    // The title's picture is read while the window opens.
    auto title = std::async(std::launch::async, [] { return stage::Pictures::Load("UIResource/场景/标题"); });
    if (!stage::Stage::Open({.title = "灯影江湖", .width = width, .height = height}))
        return 1;
    title.get();
    Game::Start();
    stage::Stage::Run();
    stage::Stage::Close();
    return 0;
}
