#include "engine/ui/Button.h"
#include "features/account/Account.h"
#include "services/device/SupportService.h"

namespace features::account {

// A button that begins a letter to the support. "isDeleteMessage": it asks to delete the account.
class SupportMessage : public Component {
 public:
  void OnCreate() override {
    Ref(Get<Button>())->Clicked.Subscribe(this, [this] { SupportService::SendEmail(isDeleteMessage); });
  }

 private:
  bool isDeleteMessage = field("isDeleteMessage", false);
};

namespace {
const Component::Known<SupportMessage> known;
}

}  // namespace features::account
