#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "features/payments/Payments.h"

namespace features::payments {

// Covers the deposit page while a payment is prepared, and while the player pays in another window. He can always go
// back. "sum": a Text that says what he pays, and how; "beside": a Button around the message, which leads back, too,
// once the other window is open.
class PayInMethodLoadAssistant : public Component {
 public:
  void OnCreate() override;
  void ShowLoader(const Decimal& amount);
  void ShowPaying(const Decimal& amount);  // by card, in the window that has opened; a button opens it once more
  void Leave();                            // as if he had pressed "back"
  void DeactivateLoader();
  void DeactivateFast();
  bool IsHandling() const { return isHandling; }

  Event<> LoadingCanceled;
  Event<> OpensAgain;

 private:
  void OnAgainClick() { OpensAgain.Raise(); }
  void Show(const char* term, bool isPaying);
  Routine CoDots();

  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  Ref<Text> textComponent = field("textComponent"), sum = field("sum");
  Ref<Button> buttonBack = field("buttonBack"), buttonAgain = field("buttonAgain"), beside = field("beside");
  float duration = field("duration", 0.2f);
  bool isHandling = false;
  Routine dots;
};

}  // namespace features::payments
