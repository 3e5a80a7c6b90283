#pragma once
#include <sys/types.h>

#include <string>

#include "engine/base/Event.h"

namespace engine {

// The address that the client was opened with ("marquell://open?page=DEPOSIT"), and those that are opened while it
// runs. The system starts a second client for each of these: it hands its address to the first one and ends. If the
// first one doesn't answer, the second takes its place.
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
  ino_t place = 0;   // of that file: another client may have taken it over
};

}  // namespace engine
