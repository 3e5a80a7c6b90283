/*
 * Offers a new client version, fetches it and hands it to the phone. Either popup leads to
 * UpdateApplication, which notes the address and the kind of update for ShowAgain and then takes
 * one of two roads: a download on machines that install packages, the launcher or a page opened
 * outside on others. A download reports through OnProgress and ends in OnDownloaded, which checks
 * the stored file before it is installed. A failed or cancelled download comes back to the
 * question.
 */
#include "app/startup/AppUpdater.h"

#include <cstdlib>

#include "app/startup/AskAtStart.h"
#include "core/ControllersManager.h"
#include "core/market/CountryContainer.h"
#include "core/market/InfoMQContainer.h"
#include "core/phone/Phone.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/device/AppLifecycle.h"
#include "engine/device/DeviceFacts.h"
#include "engine/device/OpenOutside.h"
#include "engine/files/Files.h"

namespace app {
namespace {

const Component::Known<AppUpdater> known;

std::filesystem::path Package() { return UserFolder() / "data" / "VeduDav.apk"; }

// What belongs to the machine and not to one of its users.
std::filesystem::path GetProgramDataFolderPath() {
  const char* given = std::getenv("MARQUELL_MACHINE_DATA");
  return given && *given ? given : "/var/lib";
}

// An installed client has a launcher, which puts the new version in its place. False: there is none here.
bool RunLauncher() {
  // A missing pathToClient file reads as an empty folder and ends in false, so UpdateApplication
  // goes on to the page. Once the launcher runs, this client quits.
  std::string folder = Trim(ReadFile(GetProgramDataFolderPath() / "marquell" / "pathToClient").value_or(""));
  if (folder.empty() || !StartProgram(std::filesystem::path(folder) / "Launcher", "force")) return false;
  AppLifecycle::Shared().RaiseQuit();
  return true;
}

}  // namespace

std::string AppUpdater::ForThisBuild(const std::string& url) {
  const CountryData& market = CountryContainer::Current();
  const InfoMQContainer& build = InfoMQContainer::Instance();
  if (!market.splitBuildByArchitecture) return url;
  // A market that doesn't split its builds gets the address as it is, even for a lite build.
  // Otherwise a full build on a processor without 64 in its name turns app.apk into app_v7.apk,
  // given that splitting by architecture is on.
  std::string ending = build.isLite ? "_lite" : "";
  if (market.android.updateByArchitecture || build.splitByArchitecture)
    ending += DeviceFacts::Instance().architecture.find("64") != std::string::npos ? "_64" : "_v7";
  return Replace(url, ".apk", ending + ".apk");
}

void AppUpdater::ShowForceUpdatePopUp(const std::string& address) {
  // After a page was opened outside, the text changes and a second button lets the player quit;
  // before that the update is the only button.
  AskAtStart("ForceUpdatePU0", isOutside ? "UpdateOutside" : "ForceUpdatePU1",
             {"ForceUpdatePU2", WhileAlive(this, [this, address] { UpdateApplication(address, true); })},
             isOutside ? std::optional(PopupButton{"Quit", [] { AppLifecycle::Shared().RaiseQuit(); }}) : std::nullopt);
}

void AppUpdater::ShowSoftUpdatePopUp(const std::string& address, std::function<void()> goOn) {
  later = std::move(goOn);
  AskAtStart("UpdatePU0", isOutside ? "UpdateOutside" : "UpdatePU1",
             {"UpdatePU3", WhileAlive(this, [this, address] { UpdateApplication(address, false); })},
             PopupButton{"UpdatePU2", WhileAlive(this, [this] { later(); })});
}

void AppUpdater::ShowAgain() {
  if (isHard) ShowForceUpdatePopUp(url);
  else ShowSoftUpdatePopUp(url, later);
}

void AppUpdater::UpdateApplication(const std::string& address, bool hard) {
  MQLogger::Log("Start aplication update");
  url = address;
  isHard = hard;
  if (!Phone::Current().InstallsPackages()) {
    if (RunLauncher()) return;
    // The casino's address may be a phone's package: a build for computers names a page for them.
    const std::string& page = InfoMQContainer::Instance().updatePage;
    isOutside = OpenOutside(page.empty() ? url : page);
    return ShowAgain();
  }
  auto cancel = [this] {
    Cancel();
    ShowAgain();
  };
  popup = AskAtStart("UpdatingPU1", "UpdatingPU0", {"UpdatingPU2", WhileAlive(this, cancel)});
  StartDownload();
}

void AppUpdater::StartDownload() {
  std::error_code ignored;
  std::filesystem::remove(Package(), ignored);  // the last one: a full phone needs its room
  // The answer's body is held whole until OnDownloaded writes it, so its size is capped: 512 << 20
  // is 536,870,912 bytes.
  HttpRequest request{.url = url, .timeout = 0, .stall = 29, .maxBytes = 512 << 20};
  request.headers = {{"User-Agent",
                      "Mozilla/5.0 (Windows NT 10.0; WOW64) AppleWebKit/537.36 (KHTML, like Gecko) "
                      "Chrome/55.0.2883.87 Safari/537.36"}};
  download = Http::Shared().Send(std::move(request),
                                 WhileAlive(this, [this](const HttpAnswer& answer) { OnDownloaded(answer); }),
                                 WhileAlive(this, [this](HttpProgress now) { OnProgress(now); }));
}

void AppUpdater::OnProgress(HttpProgress now) {
  // The term gives millions of bytes: with 80 there, 20,000,000 received bytes make 0.25 and show
  // as 25%. A term of zero or less counts as finished, which avoids dividing by it.
  double expected = Json(Term("FakeApkSize")).Double(1) * 1'000'000;  // the servers don't tell it
  double part = expected > 0 ? now.received / expected : 1;
  if (!popup) return;
  // From 99% on the percentage gives way to the plain text and the cancel button is switched off,
  // also when more arrives than the term promised.
  if (part < 0.99) return popup->UpdateMainText(Format("{0} {1}%", Term("UpdatingPU3"), static_cast<int>(part * 100)));
  popup->UpdateMainText(Term("UpdatingPU0"));
  popup->MakeButtonInteractable(0, false);
}

void AppUpdater::OnDownloaded(const HttpAnswer& answer) {
  download = 0;
  const bool isStored = answer.IsSuccess() && WriteFile(Package(), answer.body);
  const bool fine = isStored && Phone::Current().IsOwnPackage(Package());
  if (popup) popup->MakeButtonInteractable(0, true);  // the way back to the question, also when he doesn't install it
  if (fine) return Phone::Current().InstallPackage(Package());
  std::error_code ignored;
  std::filesystem::remove(Package(), ignored);
  MQLogger::LogError("Error Saving Data " + answer.error);
  if (auto* popups = GetController<IPopupManager>(); popups && popup) popups->HidePopup(popup);
  auto* told = AskAtStart("Error", "SomethingGoesWrong", {"Close", WhileAlive(this, [this] { ShowAgain(); })});
  // Only a successful answer that couldn't be written is told as lack of room. The size is in
  // whole mebibytes plus one: 52,428,800 bytes give 50 + 1 = 51.
  if (told && answer.IsSuccess() && !isStored)
    told->UpdateMainText(Format(Term("NoRoomForUpdate"), (answer.body.size() >> 20) + 1));
}

void AppUpdater::Cancel() {
  if (download) Http::Shared().Cancel(std::exchange(download, 0));
}

}  // namespace app
