#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/base/Event.h"
#include "engine/data/Json.h"

namespace services {

struct BrowserProcess;

// A browser without a window that shows one page: Debian's chromium-headless-shell, a process of its own. Commands go
// to it over a socket; `Poll` takes its answers and reports. What pages keep (cookies, storage) stands in a folder of
// ours, one for each player.
class WebEngine : public Owner {
 public:
  using Then = std::function<void(const Json& answer)>;

  ~WebEngine() override { Stop(); }
  static bool CanStart();        // not while another one uses the player's folder
  bool Start(float pixelRatio);  // false: this machine has none
  void Stop();
  bool IsRunning() const { return line >= 0; }
  void Tell(const char* command, Json values = Json::Object(), Then then = {});
  void Poll();

  Event<> Ready;  // its page takes commands
  Event<std::string, const Json&> Reported;
  Event<> Gone;  // by itself

  static void ForgetOthers();  // deletes what pages kept for other players

  // Only tests turn it off: as root the browser can't start with its sandbox.
  static inline bool hasSandbox = true;

 private:
  void Write();
  void Hear(const Json& message);
  void Attach();

  std::shared_ptr<BrowserProcess> process;
  int line = -1;
  long long commands = 0;
  std::string session, outgoing, incoming;
  std::map<long long, Then> awaited;
};

}  // namespace services
