#include "Driver.h"
#include "Errors.h"
#include "Resources.h"
#include "Scenes.h"
#include "Templates.h"
#include "ui/pictures/ItemPlates.h"
#include "ui/pictures/Seals.h"

#include <gtest/gtest.h>

using namespace stage;

// Every layout there is can be made without a complaint.
TEST(Layouts, AreSound)
{
    Errors errors;
    ItemPlates::Register();
    Seals::Register();
    const Driver driver;
    constexpr std::size_t top = std::string_view("layouts/").size();
    const std::vector<std::string> layouts = Resources::Below("layouts", ".xml");
    EXPECT_GT(layouts.size(), 30u);
    for (const std::string& path : layouts)
        if (path != "layouts/styles")
            Templates::Make(path.substr(top), Scenes::Root()).Destroy();
    EXPECT_EQ(errors.said, std::vector<std::string>{});
}
