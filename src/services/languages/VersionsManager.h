#pragma once
#include <memory>
#include <string>

#include "engine/scene/Component.h"

namespace services {

// Fetches one language file by its name: kept from an earlier download of this version of the app, from the content
// server, or from the copies that ship with the client. Only two environments download at all.
class VersionsManager : public Component {
 public:
  struct File {
    bool isDone = false;
    std::string text;  // empty when nothing could be read
  };
  std::shared_ptr<const File> LoadLocalization(const std::string& name);

  void OnCreate() override;

 private:
  std::string AddressOf(const std::string& name) const;

  std::string remoteAssetsPath, version;
  bool loadFromSA = true;  // the shipped copies alone
};

}  // namespace services
