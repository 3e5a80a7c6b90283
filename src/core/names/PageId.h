#pragma once
#include "core/Names.h"

namespace core {

// The pages of the main scene, besides those that games and features bring. A stored or sent page id is the number.
MEMBERS_OF(PageId, None = 0, GameSelector = 1, Login = 3, Registration1 = 4, Registration2 = 5, Registration3 = 6,
           Registration4 = 7, PublicAgreement = 8, MarquellRules = 12, Profile = 13, Purchase = 14, Withdraw = 15,
           JackPot = 16, WheelOfFortune = 18, JackPotRules = 19, WheelOfFortunePopup = 20, Glosmer = 23, Setting = 90,
           AttachEmail = 100, WithdrawAddBankAccount = 110, WithdrawSelectBank = 111, BonusPage = 150, SuperWheel = 200,
           VipPrivilege = 500, Promo = 1000, RotationsTip = 5500, AllOrNothing = 9000, PiggyBank = 9100,
           LeaderboardGamePage = 10000, BonusesPage = 10001, HolidayEvent = 102700, Quiz = 102701, Support = 102800,
           RandomGame = 103101, ContestsRoot = 106000, Inbox = 107601, PurchaseInNigeria = 107900, Marketplace = 108000,
           SurpriseNotify = 108100, BattleRoot = 108901, Achievements = 109000, Sparks = 109001,
           CollectableJackpot = 110000, OpenSurprise = 1080200)

}  // namespace core
