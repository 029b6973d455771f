#include "foundation/telling/GameDialog.h"

Speaker::Speaker(CharacterIndex face, std::string name_) : Speaker(face)
{
    character = nullptr;
    name = std::move(name_);
}

GameDialog::GameDialog(Speaker speaker, std::string text_, LineAction hideAction)
    : GameDialog(std::move(speaker), std::move(text_), {}, std::move(hideAction))
{
}

GameDialog::GameDialog(Speaker speaker, std::string text_, LineAction showAction, LineAction hideAction)
    : character(speaker.character), name(std::move(speaker.name)), portrait(std::move(speaker.portrait)),
      text(std::move(text_)), showCallback(showAction), hideCallback(hideAction)
{
}
