#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "core/phone/PushMessage.h"
#include "engine/base/Event.h"

namespace core {

// What only a phone has. This class answers for a machine that is none; a phone's side derives from it and takes its
// place. Everything arrives on the main thread.
class Phone : public Owner {
 public:
  static Phone& Current();
  static void Use(std::unique_ptr<Phone> phone);  // nothing: this class again

  // Whether the client runs on a phone at all, which turns, trembles and has no other windows.
  virtual bool IsPhone() { return false; }
  virtual bool IsPlayServicesAvailable() { return true; }  // pushes need them, and so does starting at all
  virtual std::string GetFingerprint();                    // by which the servers know this device; empty when unknown
  virtual std::optional<float> IsSoundEnabled() { return {}; }  // the sound level, for analytics, where it is known

  // A picture or document that the player picks from the gallery; `done` isn't called when none was picked. False when
  // nothing here can ask him.
  virtual bool PickImage(std::function<void(const std::filesystem::path& file)> done);

  // What the player must allow, by the phone's own names. `answered` runs however he decides.
  virtual bool HasPermission(const std::string& name) { return true; }
  virtual void AskPermission(const std::string& name, std::function<void()> answered) { answered(); }
  virtual bool AsksForNotifications() { return false; }  // older phones show them unasked
  virtual bool AreNotificationsEnabled() { return true; }

  virtual bool ChangesIcon() { return false; }         // of the app
  virtual void EnableIcon(const std::string& name) {}  // of the app; "main_icon" is the usual one

  virtual bool InstallsPackages() { return false; }  // else an update is a page in the browser
  virtual bool IsOwnPackage(const std::filesystem::path& package) { return false; }  // our name and signature
  virtual void InstallPackage(const std::filesystem::path& package) {}

  // The link that opened the app, until it is forgotten.
  virtual std::string GetActionAndComponent() { return {}; }
  virtual void ResetDeeplink() {}

  virtual void AskPushToken(std::function<void(std::optional<std::string> token)> done) {}  // nothing: it failed
  virtual std::string TappedNotificationTarget() { return {}; }
  Event<std::string> TokenReceived;
  Event<const PushMessage&> MessageReceived;
  Event<std::string> NativeMessageReceived;  // of the app's own push service, as a text
  Event<std::string> SmsReceived;            // {"Sender": "...", "Massage": "..."}
};

}  // namespace core
