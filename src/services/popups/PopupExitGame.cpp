#include "services/popups/PopupUniversal.h"

namespace services {
namespace {

// Asks before the player leaves what he has under way. A tap beside it: he stays, whatever its buttons do.
class PopupExitGame : public PopupUniversal {
  void CloseOnMissClick() override { Dismiss(); }
};

const Component::Known<PopupExitGame> known;

}  // namespace
}  // namespace services
