#pragma once

class Player;

// Buys 传送符 for the next journeys, in a street with shops.
void StockUpOnCharms(Player& you);

// The stretches of the second and third chapter. Each can be begun again after a lost fight.
void PassTheRobbers(Player& you);
void CornerTheThief(Player& you);
void AskForNews(Player& you);
void FreeTheVillage(Player& you);
void RescueTheGirl(Player& you);
void BrewTheCure(Player& you);
void StormTheRuin(Player& you);
void BringBackTheToken(Player& you);

// The chapters of the main road, in their order.
void LeaveTheSect(Player& you);
void ChaseTheThieves(Player& you);
void CrossTheDesert(Player& you);
void JoinTheCult(Player& you);
void BreakTheCult(Player& you);
void CallOnTheSects(Player& you);
void FindTheRebels(Player& you);
void HuntTheHiddenDemons(Player& you);
void CarryTheLetter(Player& you);
void EscortTheArms(Player& you);
void FightInTheTournament(Player& you);
void GoSouth(Player& you);
void BorrowABoat(Player& you);
void WinTheBlade(Player& you);
void FollowTheStolenGoods(Player& you);
void CrossTheMountains(Player& you);
void SealTheAbyss(Player& you);
void WakeTheCrystals(Player& you);
void FindTheCauldron(Player& you);
void StopTheWar(Player& you);
void AvengeTheSect(Player& you);
void DefendTheSect(Player& you);
void EndIt(Player& you);
