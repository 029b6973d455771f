// Writes a picture of every layout: gallery <folder> [beginning of the paths]
#include "Canvas.h"
#include "Driver.h"
#include "Resources.h"
#include "Scenes.h"
#include "Templates.h"
#include "ui/pictures/ItemPlates.h"
#include "ui/pictures/Seals.h"

#include <cstdio>
#include <string>

using namespace stage;

namespace
{

// A layout that is no canvas, such as the cell of a list, is put on a new canvas.
void Show(const std::string& path)
{
    Object& made = Templates::Make(path, Scenes::Root());
    if (made.Find<Canvas>())
        return;
    Object& sheet = Scenes::Root().AddChild("sheet");
    sheet.Add<Canvas>();
    made.MoveTo(sheet, false);
}

} // namespace

int main(int count, char** words)
{
    if (count < 2)
    {
        std::fprintf(stderr, "usage: gallery <folder> [beginning of the paths]\n");
        return 2;
    }
    const std::string folder = words[1], beginning = count > 2 ? words[2] : "";
    ItemPlates::Register();
    Seals::Register();
    Driver driver({1920, 1080});
    int pictures = 0;
    for (const std::string& file : Resources::Below("layouts", ".xml"))
    {
        const std::string path = file.substr(file.find('/') + 1);
        if (path == "styles" || !path.starts_with(beginning))
            continue;
        Show(path);
        driver.Frames(10);
        if (driver.TakePicture(folder + "/" + path + ".png"))
            ++pictures;
        Scenes::Root().DestroyChildren();
    }
    std::printf("%d pictures\n", pictures);
    return pictures > 0 ? 0 : 1;
}
