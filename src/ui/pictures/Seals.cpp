#include "ui/pictures/Seals.h"

#include "Painter.h"
#include "Picture.h"
#include "TextBlock.h"
#include "Utf8.h"
#include "foundation/CommonTools.h"
#include "ui/pictures/Dye.h"

#include <algorithm>
#include <string_view>

using namespace stage;

namespace
{

constexpr float size = 128;

struct Leather
{
    std::string_view name;
    Color dye;
};

constexpr Leather leathers[] = {
    {"朱", Color::Hex(0xb5402c)}, {"靛", Color::Hex(0x2f628c)}, {"紫", Color::Hex(0x6f4a96)},
    {"绿", Color::Hex(0x467a3c)}, {"金", Color::Hex(0x9c6c1e)}, {"墨", Color::Hex(0x4f4a52)},
};

// Up to six letters of the name, as they stand in the seal. What follows "_" is left out.
struct Inscription
{
    std::string text;
    float letterSize;
};

Inscription InscriptionOf(std::string_view name)
{
    std::u32string letters = LettersOf(name.substr(0, name.find('_')));
    std::erase_if(letters, [](char32_t letter) { return letter < 0x2e80; });
    letters.resize(std::min<std::size_t>(letters.size(), 6));
    constexpr float sizes[] = {0, 74, 45, 38, 38, 30, 30};
    const float letterSize = sizes[letters.size()];
    if (letters.size() > 2)
        letters.insert(letters.size() < 6 ? 2 : 3, 1, U'\n');
    return {Utf8Of(letters), letterSize};
}

Pixels MakeSeal(const std::string& path)
{
    const std::size_t slash = path.find('/');
    const auto leather = std::ranges::find(leathers, std::string_view(path).substr(0, slash), &Leather::name);
    if (slash == std::string::npos || leather == std::end(leathers))
        return {};

    const Dye dye{leather->dye, leather->dye};
    const PicturePtr disc = Pictures::Make(dye.On(Pictures::Read(*Pictures::Load("UIResource/形状/印"))));
    const Inscription inscription = InscriptionOf(std::string_view(path).substr(slash + 1));
    TextBlock letters;
    letters.SetStyle({.size = inscription.letterSize,
                      .color = Color::Hex(0xfbeec8),
                      .bold = true,
                      .lineHeight = 1,
                      .alignX = AlignX::Centre,
                      .alignY = AlignY::Middle,
                      .wrap = false});
    letters.SetBox({size, size});
    letters.SetText(inscription.text);

    const auto paint = [&](Painter& painter)
    {
        const Affine upright{1, 0, 0, -1, 0, size};
        painter.Draw(disc, upright, {0, 0, size, size});
        letters.Draw(painter, upright, {0, size});
    };
    return Pictures::Read(*Pictures::Painted(static_cast<int>(size), static_cast<int>(size), paint));
}

// Shortens names, since fewer letters are cut larger. 暴击易伤 and 爆伤易伤 are also replaced because 易伤
// names a drawback that these boons don't have.
std::string Shortened(std::string name)
{
    constexpr std::pair<std::string_view, std::string_view> shortFor[] = {
        {"属性抗性", "抗"}, {"属性强化", "强"}, {"百分比", "％"}, {"暴击易伤", "会心"}, {"爆伤易伤", "痛击"}};
    for (const auto& [words, letter] : shortFor)
        CommonTools::ReplaceAll(name, words, letter);
    return name;
}

// The colour of a boon's seal shows what it does: red is for attack, blue for protection. It comes from the
// first row whose word is in the path, such as "职业增伤/刺客增伤".
Pixels MakeGiftSeal(const std::string& path)
{
    constexpr std::pair<std::string_view, std::string_view> leatherOf[] = {
        {"职业增伤", "朱"}, {"属性和抗性", "绿"}, {"攻防", "紫"}, {"加攻减防", "紫"},
        {"防", "靛"},       {"减", "靛"},         {"格挡", "靛"}, {"恢复", "绿"},
        {"速", "金"},       {"怒气", "金"},       {"", "朱"}};
    const auto leather =
        std::ranges::find_if(leatherOf, [&](const auto& row) { return path.find(row.first) != path.npos; });
    return MakeSeal(std::string(leather->second) +
                    Shortened(path.substr(std::min(path.find('/'), path.size()))));
}

} // namespace

void Seals::Register()
{
    Pictures::AddMaker("UIResource/印章/", MakeSeal);
    Pictures::AddMaker("UIResource/状态图标/", MakeGiftSeal);
}
