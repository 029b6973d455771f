#include "foundation/telling/SpokenLine.h"

#include "Label.h"
#include "PictureBox.h"
#include "Templates.h"
#include "foundation/telling/GameDialog.h"

using stage::Bind;
using stage::Label;

Label& SpokenLine::Words()
{
    return Bind<Label>(Owner(), "正文");
}

void SpokenLine::Show(const GameDialog& line)
{
    auto& name = Bind<Label>(Owner(), "姓名");
    name.SetText(line.name);
    auto& portrait = Bind<stage::PictureBox>(Owner(), "立绘");
    portrait.Owner().SetActive(line.portrait != nullptr);
    portrait.picture = line.portrait;
    stage::BindObject(Owner(), "衬光").SetActive(line.portrait != nullptr);
    // Beside a portrait the text makes room for it, below a name too; the narrator has the
    // whole box.
    const float left = line.portrait ? portraitRoom : 0;
    name.SetMargins({.left = left});
    Words().SetMargins({.left = left, .top = line.name.empty() ? 40 : nameRoom});
    Words().SetText(line.text);
    Words().FitSize(80, 48);
}
