#include "api/INetworkTransportSystem.h"
#include "core/ControllersManager.h"
#include "core/market/CountryContainer.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/ui/Text.h"
#include "services/text/NumeralEndingHelper.h"
#include "shell/buttons/BackButtons.h"

// Small companions of texts and pictures that depend on the language, the market or the theme.
namespace shell {

// Opens an address that stands in the language tables, as that of the rules. "documentName": for its {0}.
class TextLinkLocalizationHelper : public ClickComponent {
 public:
  void SetUrl(std::string address) { url = std::move(address); }

 protected:
  void OnClick() override {
    std::string address = url.empty() ? Format(Term(urlLocKey), documentName) : url;
    auto* transport = GetController<INetworkTransportSystem>();
    if (transport && !address.empty()) transport->OpenLink(address);
  }

 private:
  std::string urlLocKey = field("urlLocKey"), documentName = field("documentName"), url;
};

// The word beside a number, in the form that the number wants. "terms": for many, few and one.
class TextDeclensionChanger : public Component {
 public:
  void OnEnable() override {
    Text::Changed().Subscribe(this, &TextDeclensionChanger::OnTextChanged);
    OnTextChanged(valueTextField);
  }
  void OnDisable() override { Text::Changed().Unsubscribe(this, &TextDeclensionChanger::OnTextChanged); }

 private:
  void OnTextChanged(Text* text) {
    auto number = text && text == valueTextField.Get() ? ParseWhole(text->GetText()) : std::nullopt;
    if (!number || !dependentTextField) return;
    NumeralEndingHelper endings(terms[0], terms[1], terms[2]);
    dependentTextField->SetTerm(endings.GetTicketLeftEnding(static_cast<int>(*number % 1000)));
  }
  Ref<Text> valueTextField = field("valueTextField"), dependentTextField = field("dependentTextField");
  std::array<std::string, 3> terms = field("terms");
};

// Stands there once the casino's texts say the term: a contact that it hasn't named can't be reached.
class TermDependedElement : public Component {
 public:
  void OnCreate() override {
    Localization::Instance().Changed.Subscribe(this, &TermDependedElement::Show);
    Show();
  }

 private:
  void Show() { Host()->SetActive(Localization::Instance().FindTranslation(term).has_value()); }
  std::string term = field("needs");
};

namespace {
const Component::Known<TextLinkLocalizationHelper> link;
const Component::Known<TextDeclensionChanger> declension;
const Component::Known<TermDependedElement> term;
}  // namespace

}  // namespace shell
