#pragma once

#include <string>
#include <vector>

namespace Story
{

// A group of puppets that have no lines, on the stage that Puppets() gives. Each goes by the name of a foe
// or of a row of dresses.tsv, which may end in a skin. No two on the stage may have the same name.
struct Extras
{
    std::vector<std::string> figures;
    float size = 0.92f; // compared with those who speak, who are 1
    bool armed = true;  // their weapons are drawn
    float behind = 0;   // how much farther off their row is; if it is, the others stand before it

    // The first stands at x, the others behind it towards the nearer side.
    void Stand(float x) const;
    void Lie(float x) const; // beaten, or dead
    void ComeOn(float x, float seconds = 0.9f) const;
    void StepTo(float x, float seconds = 0.5f) const;
    void Act(const std::string& track) const;
    void Wear(const std::string& skin) const;
    void GoOff(float seconds = 1.2f) const;
};

// Puts a thing, named by its row of dresses.tsv, on the ground behind everybody's feet.
void PutDown(const std::string& thing, float x, float size = 1);

// Disciples of all the sects, in a second row behind those who speak.
inline const Extras allSects{
    .figures = {"正派弟子剑", "帮派弟子刀", "正派弟子枪", "帮派弟子剑"}, .size = 0.86f, .behind = 150};

} // namespace Story
