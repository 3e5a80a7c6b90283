#pragma once
#include "core/Names.h"

namespace core {

// The pages of the main scene. A stored or sent page id is the number.
MEMBERS_OF(PageId, None = 0, GameSelector = 1, Zarvel = 2, Login = 3, Registration1 = 4, Registration2 = 5,
           Registration3 = 6, Registration4 = 7, PublicAgreement = 8, Quimbly = 9, Orvenna = 10, Skivvet = 11,
           MarquellRules = 12, Profile = 13, Purchase = 14, Withdraw = 15, JackPot = 16, Pellirac = 17,
           WheelOfFortune = 18, JackPotRules = 19, WheelOfFortunePopup = 20, Brellow = 21, Cazzorin = 22, Glosmer = 23,
           Setting = 90, AttachEmail = 100, WithdrawAddBankAccount = 110, WithdrawSelectBank = 111, BonusPage = 150,
           SuperWheel = 200, Hadrelle = 250, Istrova = 300, Mavrello = 301, Velkaris = 311, Jorvath = 350,
           Kelvaro = 400, Lumbrin = 450, VipPrivilege = 500, Morvessa = 550, Nalbric = 600, Ostravin = 610,
           Quennel = 650, Pirrowen = 660, Rastivel = 710, Promo = 1000, RotationsTip = 5500, AllOrNothing = 9000,
           PiggyBank = 9100, LeaderboardGamePage = 10000, BonusesPage = 10001, Tavrinet = 99999, Vessomar = 100000,
           Bovarel = 100500, Ulvarest = 102200, Yorvalin = 102500, Nessarin = 102501, Sorbelle = 102600,
           SorbelleOld = 102610, HolidayEvent = 102700, Quiz = 102701, Abrevel = 102710, Support = 102800,
           Wembric = 102810, Brastow = 102900, Xandrel = 103000, Cindrel = 103100, RandomGame = 103101,
           CindrelBase = 103102, Dovrenne = 103200, Eskavel = 103300, Farrowin = 103400, Zelporin = 103500,
           Gelvorn = 103600, Harvesk = 103800, Quarvel = 103900, Ilvarin = 104000, Orlavin = 104100, Lorbiss = 104200,
           Jessomir = 104300, Pennavor = 104400, Tirrowen = 104500, Rovelline = 104600, Selvarin = 104700,
           Ubrallo = 104800, Alvessin = 104900, Fornavel = 105000, Yarnoth = 105100, Delvorra = 105200,
           Wistrel = 105300, Emvarrow = 105400, Cresvin = 105500, Zoravel = 105600, Hollivar = 105700,
           Norvelline = 105800, Quillorn = 105900, ContestsRoot = 106000, Jarvossin = 106001, Lessavar = 106100,
           Istrelle = 106200, Ulmaris = 106300, Yssavel = 106400, Dunmarrow = 106505, Obrellin = 106600,
           Rosvarin = 106700, Keldrovin = 106800, Scarvell = 107000, Parvessin = 107200, Tovarrin = 107300,
           Wellindra = 107400, Ambrevon = 107500, Corrabin = 107600, Inbox = 107601, Gorvessa = 107700,
           Hennovar = 107710, Kavrenna = 107800, Varnoss = 107810, PurchaseInNigeria = 107900, Fellorin = 107910,
           Marketplace = 108000, Jossamir = 108080, SurpriseNotify = 108100, Estravoy = 108110, Morrintal = 108200,
           Ivrelline = 108300, Korvathel = 108400, Zandorin = 108800, BattleRoot = 108901, Galvessin = 108902,
           Achievements = 109000, Sparks = 109001, Lunvarro = 109310, Travessin = 109900, CollectableJackpot = 110000,
           OpenSurprise = 1080200)

}  // namespace core
