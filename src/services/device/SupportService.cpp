#include "services/device/SupportService.h"

#include "core/Analytic.h"
#include "core/market/CountryContainer.h"
#include "core/market/InfoMQContainer.h"
#include "engine/data/Localization.h"
#include "engine/device/DeviceFacts.h"
#include "engine/device/Display.h"
#include "engine/device/OpenOutside.h"
#include "engine/net/Http.h"
#include "services/web/OfferBrowser.h"

namespace services {
namespace {
// A number as a phone dials it: it may be written with blanks, brackets and hyphens.
std::string Dialled(std::string_view number) {
  std::string digits;
  for (char c : number)
    if ((c >= '0' && c <= '9') || (c == '+' && digits.empty())) digits += c;
  return digits;
}
std::string VipNumber() {
  std::string number = Dialled(Term("SuperVip_Tel"));
  return number.starts_with('+') ? number.substr(1) : number;
}
}  // namespace

// Most computers have nothing that calls, and many nothing that writes letters:
// then he reads whom to reach another way.
void SupportService::OpenSupportDial() { OpenOrTell("tel:" + Dialled(Term("Support_Tel")), Term("Support_Tel")); }
void SupportService::OpenVipDial() {
  if (!IsKnown("SuperVip_Tel")) return OpenSupportDial();
  OpenOrTell("tel:+" + VipNumber());
}
void SupportService::OpenViber() { OpenChat("Viber", VipNumber()); }
void SupportService::OpenWhatsApp() { OpenChat("WA", VipNumber()); }
void SupportService::OpenTelegram() { OpenChat("TG", Term("SuperVip_Page")); }

bool SupportService::IsKnown(const char* contact) {
  return Localization::Instance().FindTranslation(contact).has_value();
}

void SupportService::OpenChat(const std::string& messenger, const std::string& whom) {
  OpenOutside(Term("SupportService_" + messenger + "_ChatLink") + whom,
              [store = Term("SupportService_" + messenger + "_Android_StoreLink")] { OpenOutside(store); });
}

std::string SupportService::Letter(bool isDeleteMessage) {
  const DeviceFacts& device = DeviceFacts::Instance();
  const CountryData& market = CountryContainer::Current();
  bool lite = InfoMQContainer::Instance().isLite;
  const std::string& package = lite ? market.android.packageNameLite : market.android.packageName;
  std::string id = IsDemo() ? "demo" : std::to_string(IPlayer::Current->UserId());
  auto line = [](const char* term, const std::string& value) { return Term(term) + value + " \r\n"; };
  std::string body = Term("SupportMessage2");
  if (isDeleteMessage) body += Term("SupportMessage12");
  body += Term("SupportMessage3") + Term("SupportMessage4") + line("SupportMessage5", market.version.appVersion) +
          line("SupportMessage6", id) + line("SupportMessage7", device.model) + line("SupportMessage8", device.system) +
          line("SupportMessage9", std::to_string(std::lround(Display::Shared().Dpi()))) +
          line("SupportMessage10", std::to_string(device.cores)) + line("SupportMessage11", package);
  return "mailto:" + Term("SupportMessage0") + "?subject=" + EscapeUrl(Term("SupportMessage1") + id) +
         "&body=" + EscapeUrl(body);
}

void SupportService::SendEmail(bool isDeleteMessage) {
  OpenOrTell(Letter(isDeleteMessage), Term("SupportMessage0"));
  Analytic::Send({"mq_support_open_email_client"});
}

}  // namespace services
