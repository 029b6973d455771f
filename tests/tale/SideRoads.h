#pragma once

class Player;

// The chapters beside the main road: side tasks, companions, and things that somebody longs for.
void HelpTheFrontier(Player& you);
void WinTheFrontier(Player& you);
void DriveOutTheRats(Player& you); // the main part of the next one
void EndThePlague(Player& you);
void MeddleInTheStreet(Player& you);
void BringTheSoldierHome(Player& you);
void MakeFriendsInThePlains(Player& you);
void FetchTheSect(Player& you);
void KeepPromisesInTheSouth(Player& you);
void WinTheSouth(Player& you);
void FindThePearl(Player& you);
void DefendTheDemons(Player& you);
