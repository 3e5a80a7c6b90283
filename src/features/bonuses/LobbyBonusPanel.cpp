#include "features/bonuses/Bonuses.h"
#include "lobby/tiles/PicturePanel.h"

namespace features::bonuses {
namespace {

class LobbyBonusPanel : public lobby::PicturePanel {};

const Component::Known<LobbyBonusPanel> known;

}  // namespace
}  // namespace features::bonuses
