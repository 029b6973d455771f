#pragma once

// What the chosen difficulty makes of the enemies: 0 ordinary, 1 hard, 2 challenge, from 3 on the circles of
// hell. On hard they are as the tables have them.
namespace DifficultySetting
{

float HpRate(int level);
float AtkRate(int level);
float DefRate(int level);
float AtkExtra(int level);
float DefExtra(int level);
float DmgReudce(int level);
float BurnDmgReudce(int level);
float PhyDmgAddition(int level);
int FullStrengthen(int level);

} // namespace DifficultySetting
