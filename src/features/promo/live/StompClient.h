#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/net/WebSocket.h"
#include "features/promo/Promo.h"

namespace features::promo {

struct StompFrame {
  std::string Command, Body;
  std::vector<std::pair<std::string, std::string>> Headers;

  const std::string* Header(std::string_view name) const;  // the last of that name counts
  std::string Text() const;                                // as it is sent
  static StompFrame Parse(std::string_view text);
};

// STOMP 1.2 over a line that comes back by itself; what was subscribed to is so again each time.
class StompClient : public Owner {
 public:
  StompClient();
  void Open(std::function<std::string()> address) { webSocket.Open(std::move(address)); }
  void Subscribe(const std::string& destination);
  void Close();
  bool IsStompConnected() const { return isStompConnected; }
  bool IsWanted() const { return webSocket.IsWanted(); }  // connected, or coming back

  Event<> StompConnected;
  Event<const std::string&, const std::string&> StompMessageReceived;  // destination and body
  Event<const std::string&> StompFailed;
  Event<int, const std::string&> StompDisconnected;

 private:
  void OnOpened();
  void OnClosed(int code, const std::string& reason);
  void OnText(const std::string& text);
  void SendSubscription(size_t index);

  WebSocket webSocket;
  std::vector<std::string> subscriptions;
  bool isStompConnected = false;
};

}  // namespace features::promo
