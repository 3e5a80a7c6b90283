#pragma once
#include <chrono>
#include <memory>
#include <string>
#include <vector>

#include "standin/Fault.h"
#include "standin/HttpServer.h"
#include "standin/Options.h"

namespace standin {

using engine::Json;

// A small casino on this machine: speaks HTTP like the real gateway, keeps its state in memory, draws line slots and
// plays answer files. Every operation may be called from any thread.
class Casino {
 public:
  explicit Casino(Options options = {});
  ~Casino();  // hangs up on everybody

  std::string BaseUrl() const;  // http://127.0.0.1:PORT
  int Port() const;

  void Break(Fault fault);                                         // the next requests of a route go wrong
  void Heal();                                                     // forgets what was to go wrong
  void Hold(const std::string& route);                             // its answers wait, good or bad
  void Release(const std::string& route = {});                     // the same one, or all
  void Force(const std::string& game, const std::string& answer);  // the next plays come from answers/NAME.json
  void ForceAnswer(const std::string& game, Json answer);          // or from here
  void Answer(const std::string& route, Json answer);              // as a line in an answer file would
  void Tell(const std::string& path, const std::string& text);     // to every web socket that is open there
  void HangUp(const std::string& path, int code = 1000, const std::string& reason = {});
  void ExpireTokens();  // the next request is told SESSION_EXPIRED
  // Its clock goes forward, and the client's with it: what is due happens before the next answer. Battles go by the
  // machine's.
  void Turn(std::chrono::seconds time);

  std::string Balance() const;                             // "1000.00", of the player who called last
  std::string SentCode() const;                            // what the phone received
  std::vector<Call> Seen(const std::string& route) const;  // what arrived, oldest first; "SOCKET /ws" is text on one
  // Waits until that many have arrived; false when they don't.
  bool Await(const std::string& route, size_t count = 1,
             std::chrono::milliseconds atMost = std::chrono::seconds(10)) const;

 private:
  struct State;
  std::unique_ptr<State> state;
};

}  // namespace standin
