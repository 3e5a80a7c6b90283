/*
 * A lobby tile that shows the holiday picture of the current language and leads to the holiday
 * page.
 */
#include "core/names/PageId.h"
#include "engine/data/Localization.h"
#include "engine/files/Content.h"
#include "features/holiday/Holiday.h"
#include "lobby/tiles/PicturePanel.h"
#include "shell/pages/IPageNavigator.h"

namespace features::holiday {
namespace {

// The holiday's picture is one for each language, and comes from the content server: "holiday/tile_en".
class LobbyHolidayEventPanel : public lobby::PicturePanel {
 public:
  void UpdateStatus() override {
    std::string name = lobbyIconName + Localization::Instance().LanguageCode();
    // The exchange stores the new name and returns the old one: a second "holiday/tile_en" ends
    // here, while another language is fetched.
    if (std::exchange(asked, name) == name) return;
    Content::Shared().Get("pictures/" + name + ".png", WhileAlive(this, [this, name](const Fetch&) {
                            // Checked after the fetch, whatever its result, so a failed one leaves
                            // the tile as it is.
                            if (Picture::Exists(name)) Show(Picture::Find(name));
                          }));
  }

 protected:
  void Open() override { shell::OpenPage(PageId::HolidayEvent); }

 private:
  std::string lobbyIconName = field("lobbyIconName", "holiday/tile_"), asked;
};

const Component::Known<LobbyHolidayEventPanel> known;

}  // namespace
}  // namespace features::holiday
