#include "npc/Talks.h"

#include "Log.h"
#include "config/Table.h"
#include "config/names/CharacterIndex.h"
#include "config/names/ItemIndex.h"
#include "config/names/ItemType.h"

#define TALK(who, when, script) Talks::Talk script;
#define SCENE(who, when, script) Talks::Talk script;
#define QUESTION(place, when, script) Talks::Question script;
#define GIFT(who, item, when, script) Talks::Check script;
#define REQUEST(who, item, when, script) Talks::Check script;
#define WISH(who, type, when, script) Talks::Wish script;
#include "npc/Talks.inc"
#undef TALK
#undef SCENE
#undef QUESTION
#undef GIFT
#undef REQUEST
#undef WISH

static Condition When(std::string_view text)
{
    Condition condition;
    if (text.empty() || ReadCell(text, condition))
        return condition;
    stage::Log::Error("Talks.inc: can't read the condition \"", text, "\"");
    ReadCell("never", condition);
    return condition;
}

static Talks ReadList()
{
    using enum CharacterIndex;
    Talks all;
#define TALK(who, when, script) all.talks.list.push_back({who, who, script, When(when)});
#define SCENE(who, when, script) all.scenes.list.push_back({who, who, script, When(when)});
#define QUESTION(place, when, script)                                                                        \
    all.questions.list.push_back({place##_起始, place##_结尾, script, When(when)});
#define GIFT(who, item, when, script)                                                                        \
    all.gifts.list.push_back({who, who, script, When(when), ItemIndex::item});
#define REQUEST(who, item, when, script)                                                                     \
    all.requests.list.push_back({who, who, script, When(when), ItemIndex::item});
#define WISH(who, type, when, script)                                                                        \
    all.wishes.list.push_back({who, who, script, When(when), none<ItemIndex>, ItemType::type});
#include "npc/Talks.inc"
    return all;
}

Talks& Talks::Listed()
{
    static Talks all = ReadList();
    return all;
}

static const ReadAtStart atStart([] { Talks::Listed(); });
