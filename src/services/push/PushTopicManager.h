#pragma once
#include <map>
#include <string>

#include "core/Manager.h"

namespace services {

// The groups of players that this one's pushes come through, as the casino configures them.
class PushTopicManager : public Manager {
 public:
  void SubscribeToTopic(const std::string& topic) { Send(topic, true); }
  void UnsubscribeFromTopic(const std::string& topic) { Send(topic, false); }

  void OnStart() override;

 private:
  void Synchronise();
  void OnDemoUpdated(bool isDemo);
  void Send(const std::string& topic, bool join);

  struct Wish {
    bool joins;
    bool isMembers;  // a guest's wishes come along when he signs in
  };
  std::map<std::string, Wish> pending;  // joined or left once there is a token
};

}  // namespace services
