#pragma once
#include "core/Names.h"

namespace core {

// The games by the number that this client gives them. Server ids, pages and request keys: GameNameMapping.
MEMBERS_OF(GameName, Undefined = -1, Zarvel = 0, Quimbly = 1, Drossen = 2, Vantorin = 3, Pellirac = 4, Orvenna = 5,
           Tulmac = 6, WheelOfFortune = 7, Skivvet = 8, Brellow = 9, Cazzorin = 10, Fennick = 11, Glosmer = 12,
           SuperWheel = 100, Hadrelle = 150, Istrova = 200, Mavrello = 201, Velkaris = 211, Jorvath = 250,
           Kelvaro = 300, Lumbrin = 350, Morvessa = 400, Nalbric = 450, Ostravin = 460, Quennel = 500, Pirrowen = 510,
           Rastivel = 660, WithdrawalGame = 999, Tavrinet = 99999, Vessomar = 100000, Bovarel = 100500,
           Ulvarest = 102200, Yorvalin = 102500, Nessarin = 102501, Sorbelle = 102600, SorbelleOld = 102610,
           Abrevel = 102700, Wembric = 102810, Brastow = 102900, Xandrel = 103000, Cindrel = 103100,
           CindrelBase = 103102, Dovrenne = 103200, Eskavel = 103300, Farrowin = 103400, Zelporin = 103500,
           Gelvorn = 103600, Harvesk = 103800, Quarvel = 103900, Ilvarin = 104000, Orlavin = 104100, Lorbiss = 104200,
           Jessomir = 104300, Pennavor = 104400, Tirrowen = 104500, Rovelline = 104600, Selvarin = 104700,
           Ubrallo = 104800, Alvessin = 104900, Fornavel = 105000, Yarnoth = 105100, Delvorra = 105200,
           Wistrel = 105300, Emvarrow = 105400, Cresvin = 105500, Zoravel = 105600, Hollivar = 105700,
           Norvelline = 105800, Quillorn = 105900, Jarvossin = 106001, Lessavar = 106100, Istrelle = 106200,
           Ulmaris = 106300, Yssavel = 106400, Dunmarrow = 106505, Obrellin = 106600, SecretWheel = 106605,
           Rosvarin = 106700, Keldrovin = 106800, Scarvell = 107000, Parvessin = 107200, Tovarrin = 107300,
           Wellindra = 107400, Ambrevon = 107500, Corrabin = 107600, Gorvessa = 107700, Hennovar = 107710,
           Kavrenna = 107800, Varnoss = 107810, Fellorin = 107910, Jossamir = 108080, Estravoy = 108110,
           Morrintal = 108200, Ivrelline = 108300, Korvathel = 108400, Zandorin = 108800, Galvessin = 108902,
           Lunvarro = 109310, Travessin = 109900, MysteryBox = 110000, SuperMysteryBox = 110100)

}  // namespace core
