#pragma once
#include <functional>

#include "engine/net/WebSocket.h"
#include "features/battles/BattleData.h"

namespace features::battles {

// The line over which the casino speaks of bids and battles. It belongs to one device of the player at a time: once
// another has taken it over, this one opens none until `ComeBack`. As long as there is something to hear of, it is
// never given up.
class BattleLine : public Owner {
 public:
  explicit BattleLine(std::function<bool()> isNeeded);  // whether there is something to hear of
  void Open(bool anew = false);                         // `anew`: also an open one, so that the casino tells all again
  void Close() { line.Close(); }
  bool IsWanted() const { return line.IsWanted(); }
  bool IsElsewhere() const { return isElsewhere; }
  void ComeBack() { isElsewhere = false; }  // the player opens battles on this device

  Event<> Opened;  // also each time it comes back
  Event<const WebSocketMessage&> Received;
  Event<> TakenOver;  // by another device
  Event<> Lost;       // it doesn't come back, and is tried more slowly from now on

 private:
  void Connect();
  void OnText(const std::string& text);
  void OnClosed(int code, const std::string& reason);
  void OnFocusChanged(bool isBack);

  WebSocket line;
  std::function<bool()> isNeeded;
  int failures = 0;  // attempts to open the line that have failed in a row
  bool isElsewhere = false;
};

}  // namespace features::battles
