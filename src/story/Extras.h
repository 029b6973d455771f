#pragma once

#include <string>
#include <vector>

namespace Story
{

// A band of puppets without lines or names, on the stage of the moment. Each is called as a foe is, or by a
// row of dresses.tsv and its skin, and no two alike.
struct Extras
{
    std::vector<std::string> figures;
    float size = 0.92f; // beside those who speak; a king of beasts is shown larger than his kind
    bool armed = true;  // most mean no good
    float behind = 0;   // how much farther off their row is; everybody else stands before it

    // The first stands at x, the others behind it towards the nearer side.
    void Stand(float x) const;
    void Lie(float x) const; // beaten, or dead
    void ComeOn(float x, float seconds = 0.9f) const;
    void StepTo(float x, float seconds = 0.5f) const;
    void Act(const std::string& track) const;
    void Wear(const std::string& skin) const;
    void GoOff(float seconds = 1.2f) const;
};

// On the ground, where everybody else stands before it.
void PutDown(const std::string& thing, float x, float size = 1);

// Those who follow whoever leads the sects, behind him and whoever else speaks.
inline const Extras allSects{
    .figures = {"正派弟子剑", "帮派弟子刀", "正派弟子枪", "帮派弟子剑"}, .size = 0.86f, .behind = 150};

} // namespace Story
