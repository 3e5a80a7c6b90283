#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace services {

// Uploads the saved log when the support team asks: by an address in the remote configuration, once a run. What was
// uploaded is deleted, and nothing else.
class LogSender : public Component {
 public:
  void OnStart() override;

 private:
  void OnRemoteValues();
  Routine Upload(std::string url);
};

}  // namespace services
