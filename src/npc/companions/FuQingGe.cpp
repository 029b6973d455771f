#include "config/names/CharacterIndex.h"
#include "config/names/GameTaskIndex.h"
#include "config/names/VariableIndex.h"
#include "story/Deeds.h"

using namespace Story;
using enum CharacterIndex;

// What she says before and after stands in small_talk.tsv.
Script TalkWithFuQinGe()
{
    Stand(HeroAndCompanion(), {付轻歌});
    Hold(zud, "玄武甲片");
    HandTo(付轻歌, "玄武甲片");
    Narrate("将[玄武甲片]交给付轻歌。");
    co_await Say(付轻歌, "太好了，弈少侠果然说话算话！这[如意舟]也不算白借给你们了，"
                         "你们尽管拿去用，等不需要了再还我就是了。");
    Complete(GameTaskIndex::取玄武甲片);
    Set(VariableIndex::取玄武甲片, 4);
    // Her master leaves when the party goes to the abyss. If she weren't a member, she would say this later,
    // in the hall.
    if (InParty(付轻歌) && Get(VariableIndex::广野原主线) <= 1)
        co_await Say(付轻歌, "甲片我拿去磨成卦盘，送到[仙人居]给师父赔礼。得赶在动身去[魔渊]之前，"
                             "晚了他便出远门了。");
}
