#pragma once
#include <vector>

#include "api/INetworkTransportSystem.h"
#include "api/requests/Make.h"
#include "core/ControllersManager.h"
#include "engine/ui/ILoading.h"

namespace api {

// Sends the request. `answered` gets the answer, or hears that none came; bind it with `WhileAlive`.
void Ask(Request request, AnswerHandler answered = {});
void Ask(const Route& route, AnswerHandler answered = {});  // a plain question
// For a question without a body. While the same question is under way, its answer serves this one too.
void AskJoined(Request request, AnswerHandler answered);

// What `Question` and `Order` have in common. Each is a member of the object that asks; `waits` lists what waits for
// the answer.
//
//   Order payout{this};
//   void OnCreate() override { payout.waits = {confirm, overlay}; }
//
// Buttons are disabled and the overlay covers the page until the request has ended: answered, refused, lost, or given
// up because the player has changed. In the last case no handler is called.
class Asking : public Owner {
 public:
  explicit Asking(const Owner* asker) : asker(asker->GetHandle()) {}
  ~Asking() override { Hold(false); }

  std::vector<Ref<ILoading>> waits;
  bool IsUnderway() const { return underway; }

 protected:
  void Send(Request request, AnswerHandler answered);
  void LetGo();
  void Hold(bool on);

  Handle asker;
  int number = 0;  // of the last request; answers to earlier ones are ignored

 private:
  std::vector<Ref<ILoading>> waiting;  // those that wait now
  bool underway = false;
};

// Only asks, so the last request counts. After another `Ask`, or `LetGo` when the page is left, the old answer is
// ignored.
class Question : public Asking {
 public:
  using Asking::Asking;
  void Ask(Request request, AnswerHandler answered) {
    LetGo();
    Send(std::move(request), std::move(answered));
  }
  using Asking::LetGo;
};

// Buys, pays, plays, claims or confirms: one at a time, and each is sent only once. When the answer gets lost, the
// casino may or may not have done it. Then `lookUp` is sent, a question whose answer shows that, and `found` gets this
// answer. The same happens when the answer says no more than "OK" although it should hold one of the `tellingKeys`. The
// player's balance is brought up to date as well (api/BalanceSync.h).
class Order : public Asking {
 public:
  explicit Order(const Owner* asker, std::vector<std::string_view> tellingKeys = {})
      : Asking(asker), tellingKeys(std::move(tellingKeys)) {}
  bool Send(Request request, AnswerHandler answered, Request lookUp, AnswerHandler found);  // false: one is under way
  // Only for an order that does nothing without the player, like a payment that still waits for a card. The answer is
  // ignored then.
  using Asking::LetGo;
  bool tellsAtOnce = false;  // calls the handler without waiting for the balance

 private:
  void Tell(const Request& asked, const ReqEvtArgs& answer, const AnswerHandler& told);
  std::vector<std::string_view> tellingKeys;
};

}  // namespace api
