#pragma once
#include <string>

#include "core/LoadingAwaiter.h"
#include "core/Manager.h"
#include "services/languages/VersionsManager.h"

namespace services {

// Brings the texts of the client at the start: the main table, and what the others add to it. Start-up waits until it
// is complete, so it always becomes that: at worst with the texts that ship with the client.
class LocalizeManager : public Manager, public ILoadable {
 public:
  void LoadJson(const std::string& descriptorFile);  // its name comes from the client configuration
  bool IsComplete() const override { return isComplete; }

  void OnStart() override;

 private:
  Routine Load(std::string descriptorFile);
  Routine EndWaiting();

  float timeout = field("timeout", 5.0f);  // seconds for all of them together

  bool isComplete = false;
};

}  // namespace services
