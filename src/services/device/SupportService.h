#pragma once
#include <string>

#include "engine/Layers.h"

namespace services {

// The ways to the support team outside the client. Numbers and addresses are terms: each market has its own.
struct SupportService {
  static void OpenSupportDial();
  static void OpenVipDial();  // the usual number while the casino hasn't named one
  static void OpenViber();
  static void OpenWhatsApp();
  static void OpenTelegram();
  static bool IsKnown(const char* contact);  // whether the casino's texts name "SuperVip_Tel" or "SuperVip_Page"
  // A letter that tells who writes, and on what.
  static void SendEmail(bool isDeleteMessage);
  static std::string Letter(bool isDeleteMessage);  // its address

 private:
  // Opens the store when the messenger is missing.
  static void OpenChat(const std::string& messenger, const std::string& whom);
};

}  // namespace services
