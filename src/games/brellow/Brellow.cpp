#include "games/brellow/Brellow.h"

#include "api/GameModule.h"

namespace games::brellow {
namespace {

const GameModule::Known module({.game = GameName::Brellow, .serverId = "brellow"});

const Component::Known<BrellowSlotView> view("BrellowSlotView");
const Component::Known<BrellowLines> lines("BrellowLines");
const Component::Known<BrellowSymbol> symbol("BrellowSymbol");
const Component::Known<BrellowSpinService> spin("BrellowSpinService");
const Component::Known<BrellowWinService> win("BrellowWinService");
const Component::Known<BrellowMiniGameService> bonus("BrellowMiniGameService");
const Component::Known<BrellowBonusGame> award("BrellowBonusGame");
const Component::Known<BrellowAnticipationAnimation> anticipation("BrellowAnticipationAnimation");
const Component::Known<BrellowBlinkingBackground> background("BrellowBlinkingBackground");

}  // namespace
}  // namespace games::brellow
