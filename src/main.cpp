#include "Files.h"
#include "Game.h"
#include "Log.h"
#include "Picture.h"
#include "Stage.h"
#include "config/SystemConfig.h"
#include "foundation/ThreadManager.h"
#include "foundation/views/SceneFade.h"

#include <algorithm>
#include <future>

int main()
{
    stage::Log::ToFile(stage::Files::DataFolder() + "/log.txt");
    // The title's picture is read while the window opens.
    auto title = std::async(std::launch::async, [] { return stage::Pictures::Load("UIResource/场景/标题"); });
    const int type = SystemConfig::WindowType();
    const auto& sizes = SystemConfig::ScreenSizeList;
    const auto& [width, height] = sizes[std::clamp(type, 1, static_cast<int>(sizes.size())) - 1];
    if (!stage::Stage::Open({.title = "灯影江湖", .width = width, .height = height, .fullScreen = type <= 0}))
        return 1;
    Game::Start();
    SceneFade::TurnOn();
    title.get();
    stage::Stage::Run();
    // An autosave may still be under way, and the cipher is shut down as soon as main returns.
    ThreadManager::Wait();
    stage::Stage::Close();
    return 0;
}
