#pragma once
#include <string>

#include "engine/Layers.h"

namespace services {

// The ways to the support team outside the client. Numbers and addresses are terms: each market has its own.
struct SupportService {
  static void OpenSupportDial();
  static void OpenVipDial();
  static void OpenViber() { OpenChat("Viber", "SuperVip_Tel"); }
  static void OpenWhatsApp() { OpenChat("WA", "SuperVip_Tel"); }
  static void OpenTelegram() { OpenChat("TG", "SuperVip_Page"); }
  // A letter that tells who writes, and on what.
  static void SendEmail(bool isDeleteMessage);
  static std::string Letter(bool isDeleteMessage);  // its address

 private:
  static void OpenChat(const std::string& messenger, const char* whom);  // or the store, when the messenger is missing
};

}  // namespace services
