#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/Event.h"

namespace engine {

// A line to a server that stays open and carries texts both ways. When it breaks it is opened again, after a longer
// pause each time, until `Close` is called; when the server closes it, it stays closed. Events are raised on the main
// thread, on a later frame. TLS 1.2 or newer with checked certificates; plain "ws" reaches this machine alone.
//
//   WebSocket line;
//   line.Received.Subscribe(this, &BattleLine::OnText);
//   line.Open([] { return HostData::Shared().UrlWebSocket() + "?token=" + EscapeUrl(CurrentToken()); });
class WebSocket : public Owner {
 public:
  static constexpr int broken = 1006;  // the code of a connection that broke

  ~WebSocket() override;

  // Asked at each attempt: tokens are renewed. An open line begins anew.
  void Open(std::function<std::string()> address);
  void Close();                 // no event is raised any more
  void Send(std::string text);  // dropped while the line isn't open
  bool IsOpen() const { return isOpen; }
  bool IsWanted() const { return static_cast<bool>(address); }  // open, or on its way

  Event<> Opened;  // also each time it comes back
  Event<const std::string&> Received;
  Event<int, const std::string&> Closed;  // code and reason, of each line that was open, and of attempts that failed

  double firstPause = 1, longestPause = 60;  // seconds before it comes back
  float spread = 0;                          // a part of them, by chance: else all come back to a server at once
  double Spread(double seconds) const;       // a pause with that part

 private:
  class Line;
  void Connect();
  void Poll();

  std::function<std::string()> address;
  std::shared_ptr<Line> line;
  bool isOpen = false;
  double pause = 0;
  std::optional<double> retry;  // on the real clock
};

}  // namespace engine
