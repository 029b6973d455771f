#include "foundation/telling/Script.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace
{

std::vector<std::string> told;
Action<int> answer; // what the player's choice will call

Reply<int> Ask(std::string question)
{
    told.push_back(std::move(question));
    const Reply<int> reply;
    answer = reply.Answer();
    return reply;
}

struct Trace
{
    ~Trace() { told.push_back("gone"); }
};

Script Haggle()
{
    if (co_await Ask("price") > 10)
        throw std::string("too dear");
    told.push_back("sold");
}

Script Market()
{
    const Trace trace;
    std::ignore = Ask("rhetorical");
    try
    {
        co_await Haggle();
        co_await Haggle();
    }
    catch (const std::string& complaint)
    {
        told.push_back(complaint);
    }
    co_await Ask("bye");
}

class ScriptTest : public testing::Test
{
protected:
    void SetUp() override { told.clear(); }
    static void Answer(int value)
    {
        const auto current = std::exchange(answer, nullptr);
        current(value);
        current(value);
    }
};

using Lines = std::vector<std::string>;

TEST_F(ScriptTest, GoesOnWithEachAnswerAndEndsOnce)
{
    Market().Start();
    EXPECT_TRUE(Script::Running());
    Answer(5);
    Answer(50);
    Answer(0);
    EXPECT_EQ(told, (Lines{"rhetorical", "price", "sold", "price", "too dear", "bye", "gone"}));
    EXPECT_FALSE(Script::Running());
}

TEST_F(ScriptTest, EndsWithWhoeverWouldResumeIt)
{
    Market().Start();
    answer = nullptr;
    EXPECT_EQ(told, (Lines{"rhetorical", "price", "gone"}));
    EXPECT_FALSE(Script::Running());
}

ScriptOf<int> Price()
{
    const int price = co_await Ask("price");
    if (price > 10)
        throw std::string("too dear");
    co_return price;
}

ScriptOf<std::string> Bill()
{
    const int first = co_await Price();
    co_return std::to_string(first + co_await Price());
}

TEST_F(ScriptTest, APartAnswersOrThrowsToItsCaller)
{
    const auto script = []() -> Script
    {
        try
        {
            for (;;)
                told.push_back(co_await Bill());
        }
        catch (const std::string& complaint)
        {
            told.push_back(complaint);
        }
    };
    script().Start();
    for (const int price : {3, 4, 50})
        Answer(price);
    EXPECT_EQ(told, (Lines{"price", "price", "7", "price", "too dear"}));
    EXPECT_FALSE(Script::Running());
}

TEST_F(ScriptTest, AnAnswerThatCameBeforeTheWaitIsNotLost)
{
    const auto script = []() -> Script
    {
        Reply<int> early = Ask("early");
        answer(7);
        told.push_back(std::to_string(co_await early));
    };
    script().Start();
    EXPECT_EQ(told, (Lines{"early", "7"}));
    EXPECT_FALSE(Script::Running());
}

} // namespace
