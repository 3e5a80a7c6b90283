#pragma once
#include <string>
#include <vector>

#include "core/ColorTheme.h"
#include "core/Names.h"
#include "core/market/SpecialSkinData.h"
#include "core/names/AnalyticSystem.h"
#include "core/names/Country.h"
#include "core/names/ShareButtonTarget.h"
#include "core/names/VipStatus.h"

namespace core {

// Whole animations: always, never, as the player chooses, or as the player once chose.
NAMED_ENUM(TypeShowAnimation, AlwaysOn = 0, AlwaysOff = 1, OfferChoice = 2, LeaveAsIs = 3)

// What a market may hide: the slot settings of the settings page, the animation switch in games, the choice of
// language, and the logout button of the main menu.
NAMED_ENUM(ElementsUI, HudSettings = 0, ToggleAnimation = 1, LanguageChange = 2, LogoutInMainMenu = 3)

struct VersionData {
  std::string appVersion = field("appVersion");  // what this client says of itself
  std::string assetsVersion = field("assetsVersion");
};

struct AssetsUrl {
  std::string prod = field("prod");
  std::string dev = field("dev");
};

struct CurrencyFormat {
  bool isCurrencySignFirst = field("isCurrencySignFirst");
  std::string languageTag = field("languageTag");
  int floatPartSize = field("floatPartSize");
  int floatOptionalPartSize = field("floatOptionalPartSize");  // digits that only show when they count
};

struct LangCodeText {
  std::string langCode = field("langCode");
  std::string langBtnText = field("langBtnText");
};

struct PrefabNames {
  std::string horizontalName = field("horizontalName");
  std::string verticalName = field("verticalName");
};

struct PageIdData {
  PageId pageId = field("pageId");
  PrefabNames prefabNames = field("prefabNames");
};

struct PhoneNumberOptions {
  std::string internationalCode = field("internationalCode");  // logs hide the numbers that begin with it
  std::vector<std::string> providerCodes = field("providerCodes");
};

struct FinancialInputLimits {  // characters
  int inputLimit = field("inputLimit");
  int outputLimit = field("outputLimit");
};

struct CountryBigWin {
  float smallWinScale = field("smallWinScale", 0.5f);
  float bigWinStartScale = field("bigWinStartScale", 0.5f);
  float bigWinFinishScale = field("bigWinFinishScale", 0.8f);
};

struct FirstStartParams {
  bool isMuteAudio = field("isMuteAudio");
  bool isMuteMusic = field("isMuteMusic");
  bool isMuteSoundEffects = field("isMuteSoundEffects");
};

struct TutorialParams {
  bool isTutorialDefaultOn = field("isTutorialDefaultOn");
  bool useLocalTutorialData = field("useLocalTutorialData");
  std::vector<std::string> skipped = field("skipped");  // ids: never shown, they end as soon as the lobby stands
};

struct HidableUiElement {
  ElementsUI type = field("type", ElementsUI::HudSettings);
  bool isActive = field("isActive");
};

struct CountryDependingUIElements {
  std::vector<HidableUiElement> hidableUiElement = field("hidableUiElement");
  std::string referralBackSprite = field("referralBackSprite");
  bool IsActive(ElementsUI type) const;  // false, with an error line, for one that the market doesn't list
};

struct CountryAndroid {
  std::string packageName = field("packageName");
  std::string packageNameLite = field("packageNameLite");
  bool updateByArchitecture = field("updateByArchitecture");
};

struct DeviceRestrictions {
  bool useForAndroid = field("useForAndroid");
  bool useFor2GbRam = field("useFor2GbRam");
};

struct ProductAnalyticsKeystore {
  std::string forDev = field("ForDev");
  std::string forProd = field("ForProd");
};

struct VipSpriteData {
  VipStatus status = field("status", VipStatus::None);
  std::string vipSprite2D = field("vipSprite2D");
  std::string vipSprite3D = field("vipSprite3D");
  std::string vipSpritePopup = field("vipSpritePopup");
};

struct VipParams {
  std::vector<VipSpriteData> vipImagePairs = field("vipImagePairs");
  bool useIconInTopPanel = field("useIconInTopPanel");
  bool useIconThenText = field("useIconThenText");
  bool useSimpleImageInPopup = field("useSimpleImageInPopup");
  bool isParticlesON = field("isParticlesON");
  bool use3dIconForProfile = field("use3dIconForProfile");
};

struct SharingOptions {
  bool isBigWinSharingEnabled = field("isBigWinSharingEnabled");
  bool isWebSharingEnabled = field("isWebSharingEnabled");
  bool isNativeSharingEnabled = field("isNativeSharingEnabled");
  std::vector<ShareButtonTarget> availableTargets = field("availableTargets");
};

struct VibrationOptions {
  bool isEnable = field("isEnable");
  bool isEnableAndroid = field("isEnableAndroid");
  bool IsActive() const { return isEnable && isEnableAndroid; }
};

// Events and tags that some of the collectors must not see.
struct AnalyticExceptionEvent {
  std::string eventName = field("eventName");
  std::vector<AnalyticSystem> analyticSystems = field("analyticSystems");
};

struct AnalyticExceptionTag {
  std::string tagName = field("tagName");
  std::vector<AnalyticSystem> analyticSystems = field("analyticSystems");
};

struct AnalyticExceptionsContainer {
  std::vector<AnalyticExceptionEvent> analyticExceptionItems = field("AnalyticExceptionItems");
  std::vector<AnalyticExceptionTag> analyticExceptionTags = field("AnalyticExceptionTags");
};

// One market: everything that differs between markets and isn't decided by the servers.
struct CountryData {
  Country country = field("country", Country::Belarus);
  VersionData version = field("version");
  AssetsUrl assetsUrl = field("assetsUrl");
  std::vector<PageIdData> pageIdDataList = field("pageIdDataList");
  SpecialSkinData specialSkin = field("specialSkin");
  std::vector<LangCodeText> languages = field("languages");  // the first is the default one
  FinancialInputLimits finInputLimits = field("finInputLimits");
  CurrencyFormat currencyFormat = field("currencyFormat");
  bool hasLargeAmounts = field("hasLargeAmounts");  // thousands are usual: where there is little room they are "12.5K"
  int depositStep = field("depositStep");           // of "+" and "-"; 0: the larger the amount, the larger the step
  bool hasOnePayOutWay = field("hasOnePayOutWay");  // so no picture tells one from another
  CountryAndroid android = field("android");
  CountryBigWin bigWin = field("bigWin");
  bool isBlurAvailable = field("isBlurAvailable");
  bool isTutorialAvailable = field("isTutorialAvailable");
  bool isReferralAvailable = field("isReferralAvailable");
  bool isAboutUsAvailable = field("isAboutUsAvailable");
  bool isAttachEmailPageAvailable = field("isAttachEmailPageAvailable");
  bool isBonusesAvailable = field("isBonusesAvailable");
  bool isDoubleSkinsAvailable = field("isDoubleSkinsAvailable");  // large lobby panels
  PhoneNumberOptions phoneNumberOptions = field("phoneNumberOptions");
  bool useCodeInPhoneInput = field("useCodeInPhoneInput");
  std::string smsSenderAlias = field("smsSenderAlias");
  bool splitBuildByArchitecture = field("splitBuildByArchitecture");
  bool registerInstallation = field("registerInstallation");
  TypeShowAnimation typeShowAnimation = field("typeShowAnimation", TypeShowAnimation::AlwaysOn);
  CountryDependingUIElements countryDependingUIElements = field("countryDependingUIElements");
  DeviceRestrictions deviceRestrictions = field("deviceRestrictions");
  int twoGB = field("twoGB", 2048);  // megabytes
  bool isColorThemesAvailable = field("isColorThemesAvailable", true);
  bool isNightThemeDefault = field("isNightThemeDefault");
  Asset<ColorTheme> dayModeTheme = field("dayModeTheme");
  Asset<ColorTheme> nightModeTheme = field("nightModeTheme");
  ProductAnalyticsKeystore productAnalyticsKeystore = field("productAnalyticsKeystore");
  VipParams vipParams = field("vipParams");
  SharingOptions sharingOptions = field("sharingOptions");
  VibrationOptions vibrationOptions = field("vibrationOptions");
  std::string lobbyMusic = field("lobbyMusic");
  FirstStartParams firstStartParams = field("firstStartParams");
  TutorialParams tutorialParams = field("tutorialParams");
  AnalyticExceptionsContainer analyticExceptionsContainer = field("analyticExceptionsContainer");

  bool HasDeviceRestrictions() const;  // spare this phone: no blur, no full animations from the start
  std::string ContentUrl() const;      // of downloads, for this build's environment
};

}  // namespace core
