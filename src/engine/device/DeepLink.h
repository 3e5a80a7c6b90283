#pragma once
#include <string>

#include "engine/base/Event.h"

namespace engine {

// The address that the client was opened with ("marquell://open?page=DEPOSIT"), and those that are opened while it
// runs: a second client hands its own to the first, and ends.
class DeepLink : public Owner {
 public:
  static DeepLink& Shared();

  std::string address;  // empty once it has been opened
  Event<> Again;        // perhaps without an address: the player looks for the client

  bool IsHandedOver() const;  // to a client that runs already
  void Listen();
  void Poll();
  ~DeepLink() override;

 private:
  int listener = -1;
  std::string file;  // on which it listens
};

}  // namespace engine
