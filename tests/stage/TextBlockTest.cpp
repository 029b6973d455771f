#include "TextBlock.h"

#include "Legible.h"
#include "Painter.h"
#include "Utf8.h"

#include <gtest/gtest.h>

#include <cmath>
#include <string>
#include <vector>

using namespace stage;

namespace
{

constexpr const char* dialogue =
    "弈长风抱拳道：“前辈！（这位便是「铁扇仙」？）久仰。”老者捋须大笑……\n"
    "　　<color=#C0392B>“三十年前，<b>洛阳</b>一战</color>，老夫折了<size=90>十三柄</size>剑。”"
    "他伸出 3 根手指，well-known 的 1,024.5 两《秋水》——【拿去】！a < b, <i>？！</color></b>";

TextBlock Block(std::string_view text, float width, const TextStyle& style = {.size = 40})
{
    TextBlock block;
    block.SetStyle(style);
    block.SetBox({width, 0});
    block.SetText(text);
    return block;
}

// The text as it stands, a string for each line.
std::vector<std::u32string> LinesOf(const TextBlock& block)
{
    const std::u32string letters = LettersOf(block.Plain());
    std::vector<std::u32string> lines;
    for (int i = 0; i < block.Letters(); ++i)
    {
        if (i == 0 || block.Caret(i).y > block.Caret(i - 1).y)
            lines.emplace_back();
        if (letters[i] != U'\n')
            lines.back() += letters[i];
    }
    return lines;
}

// Notes where each letter goes.
class Witness : public Painter
{
public:
    struct Seen
    {
        Rect at;
        Color color;
        int width;
    };
    std::vector<Seen> seen;

    Vec2 Size() const override { return {1280, 720}; }
    void Quad(const PicturePtr& picture, const std::array<Vec2, 4>& corners, const std::array<Vec2, 4>&,
              Color tint) override
    {
        const Vec2 size = corners[2] - corners[0];
        seen.push_back({{corners[0].x, corners[0].y, size.x, size.y}, tint, picture->Width()});
    }
    void PushClip(const Rect&) override {}
    void PopClip() override {}
};

TEST(TextBlockTest, LinesBreakWhereChineseMayBreak)
{
    constexpr std::u32string_view noStart = U"。，、！？：；）】」』》”…", noEnd = U"（【「『《“";
    for (float width = 90; width < 1200; width += 7)
    {
        const TextBlock block = Block(dialogue, width, {.size = 40, .tags = false});
        std::u32string all;
        for (const std::u32string& line : LinesOf(block))
        {
            ASSERT_FALSE(line.empty());
            // In a very narrow column, such marks can't always be kept from a line's start or end.
            if (width > 200 && !all.empty())
            {
                EXPECT_EQ(noStart.find(line.front()), noStart.npos) << width << " " << Utf8Of(line);
                EXPECT_EQ(noEnd.find(all.back()), noEnd.npos) << width << " " << Utf8Of(all);
            }
            all += line;
        }
        EXPECT_LE(block.Extent().x, width + 0.1f);
        std::u32string plain = LettersOf(block.Plain());
        std::erase(plain, U'\n');
        EXPECT_EQ(all, plain);
    }
}

TEST(TextBlockTest, LinesOfKnownTexts)
{
    const struct
    {
        const char* text;
        float letters; // the width, in letters
        std::vector<std::u32string> lines;
    } cases[] = {
        {"一二三四五六", 4, {U"一二三四", U"五六"}},
        {"一二三四。五", 4, {U"一二三", U"四。五"}},
        {"一二三。五六", 3.6f, {U"一二三。", U"五六"}}, // its blank half may stand out
        {"一二三「五六", 4, {U"一二三", U"「五六"}},
        {"一二well-known三", 6, {U"一二", U"well-known", U"三"}},
        {"共3,000.50两", 5, {U"共", U"3,000.50", U"两"}},
        {"一 二  三四", 3, {U"一 二  ", U"三四"}},
        {"aaaaaaaaaaaaaaaaaaaa", 5, {U"aaaaaaaa", U"aaaaaaaa", U"aaaa"}},
        {"一\n\n二\n", 9, {U"一", U"", U"二"}},
        {"一二……三", 3, {U"一", U"二……", U"三"}},
        {"一二", 0.5f, {U"一", U"二"}},
        {"一二三四五六七八九。", 8, {U"一二三四五六七", U"八九。"}}, // no letter alone
        {"一二三四五六七八九。\n十", 8, {U"一二三四五六七", U"八九。", U"十"}},
        {"一二三四五六七八九十", 8, {U"一二三四五六七八", U"九十"}},
        {"一<col", 9, {U"一<col"}},
    };
    for (const auto& [text, letters, lines] : cases)
        EXPECT_EQ(LinesOf(Block(text, letters * 40)), lines) << text;
}

TEST(TextBlockTest, ColouredWordsCanBeReadOnPaperAndOnLeatherAndKeepTheirHue)
{
    const Color paper = Color::Hex(0xf4e2be), leather = Color::Hex(0x2a1d16);
    const auto order = [](Color color)
    {
        return std::array{color.r <=> color.g, color.g <=> color.b, color.b <=> color.r};
    };
    for (const std::string code : {"ffffff", "000000", "7cd749", "fff407", "0691ff", "c080ff", "d9140e"})
    {
        TextBlock block = Block("甲<color=#" + code + ">乙", 0);
        for (const auto& [ink, ground] : {std::pair(leather, paper), std::pair(paper, leather)})
        {
            block.SetStyle({.color = ink});
            Witness witness;
            block.Draw(witness, Affine::Scale(1, -1), {});
            const Color drawn = witness.seen.at(1).color;
            const float contrast = (Luminance(drawn) + 0.05f) / (Luminance(ground) + 0.05f);
            EXPECT_GT(std::max(contrast, 1 / contrast), 4.5f) << code;
            EXPECT_EQ(order(drawn), order(Color::Hex(std::stoi(code, nullptr, 16)))) << code;
        }
    }
}

TEST(TextBlockTest, TagsDressLettersAndOddOnesAreText)
{
    const Color own = Color::Hex(0x101010, 0.5f), red = Color::Hex(0x800000, 0.5f);
    const struct
    {
        const char* text;
        const char* plain;
        std::vector<Color> colors;
    } cases[] = {
        {"甲<color=#800000>乙<color=#004F0080>丙</color>丁</color>戊",
         "甲乙丙丁戊",
         {own, red, Color::Hex(0x004f00, 0.5f * 128 / 255), red, own}},
        {"</color></b></size>甲<color=#800000>乙", "甲乙", {own, red}},
        {"1<2", "1<2", {own, own, own}},
        {"<b", "<b", {own, own}},
        {"<>", "<>", {own, own}},
        {"<color=#12>", "<color=#12>", std::vector<Color>(11, own)},
        {"<size=0>", "<size=0>", std::vector<Color>(8, own)},
    };
    for (const auto& [text, plain, colors] : cases)
    {
        const TextBlock block = Block(text, 0, {.size = 40, .color = own});
        EXPECT_EQ(block.Plain(), plain);
        Witness witness;
        block.Draw(witness, Affine::Scale(1, -1), {});
        ASSERT_EQ(witness.seen.size(), colors.size()) << text;
        for (std::size_t i = 0; i < colors.size(); ++i)
            EXPECT_NEAR(witness.seen[i].color.r * 4 + witness.seen[i].color.g * 2 + witness.seen[i].color.a,
                        colors[i].r * 4 + colors[i].g * 2 + colors[i].a, 1e-4f)
                << text << " " << i;
    }
    EXPECT_EQ(Block("一<size=80>二</size>三", 0).Extent(), (Vec2{160, 80 * 1.35f}));
    EXPECT_GT(Block("<b>iii</b>", 0).Letters(), 0);
    EXPECT_EQ(Block("<b>甲</b>", 0, {.tags = false}).Plain(), "<b>甲</b>");
}

TEST(TextBlockTest, BrokenBytesAndUnknownLettersAreShown)
{
    const struct
    {
        std::string bytes;
        std::u32string letters;
    } cases[] = {
        {"甲\xe4\xb8", U"甲\ufffd"},
        {"\xe4\xb8乙", U"\ufffd乙"},
        {"\x80\xff甲", U"\ufffd\ufffd甲"},
        {"\xc0\xaf", U"\ufffd\ufffd"},
        {"\xed\xa0\x80", U"\ufffd\ufffd\ufffd"},
        {"\xf4\x90", U"\ufffd\ufffd"},
        {"\xf0\x9f\x97\xa1", U"🗡"},
        {"é", U"é"},
    };
    for (const auto& [bytes, letters] : cases)
    {
        // Held exactly, so that a sanitizer sees any step beyond the end.
        const std::vector<char> exact(bytes.begin(), bytes.end());
        const TextBlock block = Block({exact.data(), exact.size()}, 0);
        EXPECT_EQ(LettersOf(block.Plain()), letters);
    }
    Witness witness;
    Block("\U000f0000", 0).Draw(witness, Affine::Scale(1, -1), {});
    EXPECT_EQ(witness.seen.size(), 1u);
}

TEST(TextBlockTest, AlignsWithinItsBox)
{
    for (const int x : {0, 1, 2})
        for (const int y : {0, 1, 2})
        {
            TextBlock block = Block("一二\n三", 400,
                                    {.size = 40,
                                     .lineHeight = 1.5f,
                                     .alignX = static_cast<AlignX>(x),
                                     .alignY = static_cast<AlignY>(y)});
            block.SetBox({400, 300});
            EXPECT_EQ(block.Caret(0), (Vec2{(400 - 80) * 0.5f * x, (300 - 120) * 0.5f * y}));
            EXPECT_EQ(block.Caret(3), (Vec2{(400 - 40) * 0.5f * x, (300 - 120) * 0.5f * y + 60}));
        }
}

TEST(TextBlockTest, CaretAndPointFindEachOther)
{
    const TextBlock block = Block("一二三四五\n\n六a7", 120);
    for (int i = 0; i <= block.Letters(); ++i)
        EXPECT_EQ(block.LetterAt(block.Caret(i) + Vec2{1, 20}), i);
    EXPECT_EQ(block.LetterAt({-50, -50}), 0);
    EXPECT_EQ(block.LetterAt({5000, 5000}), block.Letters());
    EXPECT_EQ(block.Caret(-3), block.Caret(0));
    EXPECT_EQ(block.Caret(99), block.Caret(block.Letters()));
    EXPECT_EQ(Block("", 120).Caret(0), (Vec2{0, 0}));
}

TEST(TextBlockTest, LettersAreDrawnAtTheirSizeOnWholePixels)
{
    TextBlock block = Block("永字八法", 0, {.size = 60, .outline = 3});
    const Affine place{0.3537f, 0, 0, -0.3537f, 100.4f, 200.7f};
    Witness upright;
    block.Draw(upright, place, {});
    ASSERT_EQ(upright.seen.size(), 8u);
    for (const Witness::Seen& letter : upright.seen)
    {
        EXPECT_EQ(letter.at.x, std::round(letter.at.x));
        EXPECT_EQ(letter.at.y, std::round(letter.at.y));
        EXPECT_EQ(letter.at.width, static_cast<float>(letter.width));
    }
    // Outlines first, a little larger than the letters that come to lie on them.
    EXPECT_GT(upright.seen[0].at.width, upright.seen[4].at.width);
    EXPECT_LT(upright.seen[0].at.x, upright.seen[4].at.x);

    Witness turned;
    block.Draw(turned, place * Affine::Turn(30), {});
    EXPECT_EQ(turned.seen.size(), 8u);

    block.ShowLetters(3);
    Witness fewer;
    block.Draw(fewer, place, {});
    EXPECT_EQ(fewer.seen.size(), 6u);
}

} // namespace
