#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/market/CountryContainer.h"
#include "core/names/PageId.h"
#include "engine/base/Lists.h"
#include "services/audio/AudioManager.h"
#include "shell/pages/IPageNavigator.h"

namespace lobby {
namespace {

// Analysts know these pages by what is sent here, and a game's music gives way to the lobby's there. Any other page
// reports itself, and is silent after a game unless it plays something.
const std::vector<PageId> pages = {PageId::None,
                                   PageId::GameSelector,
                                   PageId::Login,
                                   PageId::PublicAgreement,
                                   PageId::MarquellRules,
                                   PageId::Profile,
                                   PageId::Purchase,
                                   PageId::Withdraw,
                                   PageId::BonusPage,
                                   PageId::VipPrivilege,
                                   PageId::LeaderboardGamePage,
                                   PageId::BonusesPage,
                                   PageId::Achievements};

// The lobby's music, and what analysts hear of its pages.
class LobbyMusic : public Component {
 public:
  void OnStart() override {
    Play();
    if (auto* navigator = GetController<shell::IPageNavigator>())
      navigator->PageChanged.Subscribe(this, &LobbyMusic::OnPageChanged);
  }

 private:
  static void Play() { PlaySound(CountryContainer::Current().lobbyMusic); }

  void OnPageChanged(shell::IPage* page) {
    const PageId id = page->PageIdentifier();
    if (!Contains(pages, id)) return StopMusicOfLeft();
    if (auto* audio = GetController<AudioManager>()) audio->StopAll();
    Play();
    Analytic::Send({id == PageId::GameSelector ? "mq_open_lobby" : "mq_open_page_" + NameOf(id)});
  }

  // The lobby's music goes on everywhere; that of a game, or of a page that has its own, ends with it.
  static void StopMusicOfLeft() {
    auto* audio = GetController<AudioManager>();
    auto* music = audio ? audio->GetMusicSourceController() : nullptr;
    if (!music || !music->GetAudioTrack()) return;
    const std::string &playing = music->GetAudioTrack()->nameId, &lobbys = CountryContainer::Current().lobbyMusic;
    if (!playing.starts_with(lobbys) && !lobbys.starts_with(playing)) music->StopSound();  // it has variants
  }
};
const Component::Known<LobbyMusic> known;

}  // namespace
}  // namespace lobby
