#pragma once
#include "engine/base/Enum.h"

namespace core {

// Whose sounds: the lobby's and the shared ones, a game's or a feature's. A game that isn't listed joins by its name
// (core/games/Game.cpp). `Starter` is for games without any of their own.
NAMED_ENUM(AudioContainerType, Starter = -1, Main = 0, Zarvel = 1, Tulmac = 2, Lotto = 3, SkivVet = 4, Orvenna = 5,
           Quimbly = 6, WheelOfFortune = 7, Pellirac = 8, JackPot = 9, Brellow = 10, Cazzorin = 11, Lumbrin = 12,
           Hadrelle = 13, WithdrawalGame = 14, Istrova = 1300, Jorvath = 1350, Kelvaro = 1400, Morvessa = 1450,
           Nalbric = 1500, Ostravin = 1510, Quennel = 1550, Pirrowen = 1560, Rastivel = 1600, Tavrinet = 99999,
           Vessomar = 100000, Bovarel = 100500, Ulvarest = 102200, Mirravel = 102210, Yorvalin = 102500,
           Sorbelle = 102600, Abrevel = 102700, Wembric = 102810, Brastow = 102900, Xandrel = 103000, Cindrel = 103100,
           Ossavel = 103110, Dovrenne = 103200, Eskavel = 103300, Farrowin = 103400, Zelporin = 103500,
           Gelvorn = 103600, Harvesk = 103800, Quarvel = 103900, Ilvarin = 104000, Orlavin = 104100, Lorbiss = 104200,
           Jessomir = 104300, Pennavor = 104400, Tirrowen = 104500, Rovelline = 104600, Selvarin = 104700,
           Ubrallo = 104800, Alvessin = 104900, Fornavel = 105000, Yarnoth = 105100, Delvorra = 105200,
           Wistrel = 105300, Emvarrow = 105400, Cresvin = 105500, Zoravel = 105600, Hollivar = 105700,
           Norvelline = 105800, Quillorn = 105900, Jarvossin = 106001, Lessavar = 106100, Istrelle = 106200,
           Ulmaris = 106300, Yssavel = 106400, Dunmarrow = 106505, Obrellin = 106600, SecretWheel = 106605,
           Rosvarin = 106700, Keldrovin = 106800, Scarvell = 107000, Parvessin = 107200, Tovarrin = 107300,
           TovarrinGrandMiniGame = 107301, Wellindra = 107400, Ambrevon = 107500, Corrabin = 107600, Gorvessa = 107700,
           Hennovar = 107710, Kavrenna = 107800, LobbyRandomGame = 107801, Varnoss = 107810, Fellorin = 107910,
           Jossamir = 108080, Estravoy = 108110, Morrintal = 108200, Ivrelline = 108300, Korvathel = 108400,
           Zandorin = 108800, Galvessin = 108902, Lunvarro = 109310, Travessin = 109900, VoiceControl = 110105)

}  // namespace core
