#pragma once
#include "api/INetworkTransportSystem.h"
#include "api/requests/Make.h"
#include "core/ControllersManager.h"
#include "engine/ui/Waits.h"

namespace api {

// Sends it. `answered` hears what became of it: bind it with `WhileAlive`.
void Ask(Request request, AnswerHandler answered = {});
void Ask(const Route& route, AnswerHandler answered = {});  // a plain question
// A question without a body: while the same is under way, its answer serves this one too.
void AskJoined(Request request, AnswerHandler answered);

// What questions and orders have in common: a member of whoever asks, and what waits for the answer.
//
//   Order payout{this};
//   void OnCreate() override { payout.waits = {confirm, overlay}; }
//
// Buttons sleep and the overlay covers the page until it is over, however it ends: answered, refused, lost, too late,
// or because somebody else plays. The last is told to nobody.
class Asking : public Owner {
 public:
  explicit Asking(const Owner* asker) : asker(asker->GetHandle()) {}
  ~Asking() override { Hold(false); }

  std::vector<Ref<IWaits>> waits;
  bool IsUnderway() const { return underway; }

 protected:
  void Send(Request request, AnswerHandler answered);
  void LetGo();
  void Hold(bool on);

  Handle asker;
  int number = 0;  // of the last request: no other is heard

 private:
  std::vector<Ref<IWaits>> waiting;  // those that wait now
  bool underway = false;
};

// Only asks, so the last one counts: who asks again, or lets go because the page was left, doesn't hear the old answer.
class Question : public Asking {
 public:
  using Asking::Asking;
  void Ask(Request request, AnswerHandler answered) {
    LetGo();
    Send(std::move(request), std::move(answered));
  }
  using Asking::LetGo;
};

// Buys, pays, plays, claims or confirms: one at a time, sent once. When its answer gets lost, nobody knows whether the
// casino did it: `lookUp` is asked, a question whose answer shows what became of it, and `found` hears that. The same
// happens when the answer says no more than that it was done, and `tellingKeys` names where the rest should stand. His
// purse follows (api/Purse.h), and he decides what comes next.
class Order : public Asking {
 public:
  explicit Order(const Owner* asker, std::vector<std::string_view> tellingKeys = {})
      : Asking(asker), tellingKeys(std::move(tellingKeys)) {}
  bool Send(Request request, AnswerHandler answered, Request lookUp, AnswerHandler found);  // false: one is under way
  // Only what does nothing without him, like a payment that still waits for his card: he hears no more of it.
  using Asking::LetGo;
  bool tellsAtOnce = false;  // who hears of it can't wait for the purse

 private:
  void Tell(const Request& asked, const ReqEvtArgs& answer, const AnswerHandler& told);
  std::vector<std::string_view> tellingKeys;
};

}  // namespace api
