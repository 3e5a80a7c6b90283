#pragma once
#include <string>

#include "api/IInstallation.h"
#include "core/Manager.h"
#include "core/prefs/CustomPrefsManager.h"

namespace services {

// Whether this is the first start after an installation or an update, and who has already heard of it. What was told
// stands in the players' files, so that everybody hears it once.
class FirstLoginChecker : public Manager, public IInstallation {
 public:
  void CheckAppInstallUpdate();  // before the first request
  void TrackAppInstallUpdate();  // once the casino let the player in

  std::string News() const override;
  void ForgetNews() override;

  enum class Age { Equal = 0, Newer = 1, Older = 2 };  // of the first compared with the second
  static Age CompareVersions(std::string_view version1, std::string_view version2);

  void OnStart() override;

 private:
  void TrySendEvents();
  void OnDemoUpdated(bool) { TrySendEvents(); }
  void OnPrefSet(std::string key, PrefsDataType file);

  bool canSendInstallEvent = false, canSendUpdateEvent = false;
};

}  // namespace services
