/*
 * Links each remote parameter to its key and works out the value that holds while no remote one is
 * known. A default is sought in three steps: a fixed answer in code, then the market's own table,
 * then the JSON file that all markets share. GetDefaultValue walks these steps for one parameter
 * and returns text, while GetDefaults lays the market's table over the shared one and returns the
 * whole. Both read the market anew at each call, but the shared file is kept after its first
 * reading.
 */
#include "core/remote/RemoteConfigParamsMapping.h"

#include "core/market/CountryContainer.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/data/Assets.h"

namespace core {
namespace {

// The keys can't be derived from the enum names: PayInConfig is "purchase" and OrganizationTiles
// is "start_session_game". So each new parameter needs its own row, spelled exactly as the remote
// side spells it. The two keys that end in an underscore, "icon_variant_" and
// "is_autospins_continue_after_FS_", are only beginnings and name no complete setting. The order
// of rows has no meaning, but a parameter should stand here once, because the search stops at its
// first row.
constexpr std::pair<RemoteConfigParam, const char*> keys[] = {
    {RemoteConfigParam::ZeroBalanceBonusEnabled, "zero_balance_bonus_enabled"},
    {RemoteConfigParam::ZeroBalanceMinimum, "zero_balance_minimum"},
    {RemoteConfigParam::ZeroBalanceTime, "zero_balance_time"},
    {RemoteConfigParam::LongPlayBonusEnabled, "long_play_bonus_enabled"},
    {RemoteConfigParam::MaxWinShow, "max_win_show"},
    {RemoteConfigParam::IconVariantPrefix, "icon_variant_"},
    {RemoteConfigParam::PayInConfig, "purchase"},
    {RemoteConfigParam::CDN, "cdn_url"},
    {RemoteConfigParam::NavigationButtonMultipleLock, "navigation_button_multiple_lock"},
    {RemoteConfigParam::OrganizationTiles, "start_session_game"},
    {RemoteConfigParam::MainThemePostfix, "main_theme_postfix"},
    {RemoteConfigParam::AutoSpinsContinue, "is_autospins_continue_after_FS_"},
    {RemoteConfigParam::AutoSpinsContinueDelay, "autospins_continue_after_FS_delay"},
    {RemoteConfigParam::AutoSpinsContinueShowTooltip, "autospins_continue_after_FS_show_tooltip"},
    {RemoteConfigParam::UserLogUrl, "user_log_url"},
    {RemoteConfigParam::TutorialEnabled, "is_tutorial_enabled"},
    {RemoteConfigParam::Jackpot, "jackpot"},
    {RemoteConfigParam::AchievementsEnabled, "is_achievements_enabled"},
    {RemoteConfigParam::FallbackCDN, "fallback_cdn"},
    {RemoteConfigParam::AppIconName, "app_icon_name"},
    {RemoteConfigParam::AnalyticsConfig, "analytics_config"},
    {RemoteConfigParam::BackgroundAssetsLoading, "background_resource_loading"},
    {RemoteConfigParam::WebViewPayment, "web_view_payment"},
    {RemoteConfigParam::ReferralAndPromo, "referral_promo"},
    {RemoteConfigParam::PersonalAgreements, "personal_agreements"},
    {RemoteConfigParam::CollectableJackpotConfigs, "collectable_jackpot_configs"},
    {RemoteConfigParam::ReskinGamesConfig, "reskin_games_config"},
    {RemoteConfigParam::BigWinPushExceptedGames, "big_win_push_excepted_games"},
    {RemoteConfigParam::VideoInappControls, "video_inapp_controls"},
    {RemoteConfigParam::IsFastSpinsSafeguardEnabled, "is_fast_spins_safeguard_enabled"},
    {RemoteConfigParam::BattleConfig, "battle_config"},
    {RemoteConfigParam::TurboGame, "turbo_game"},
    {RemoteConfigParam::ChangeSpinTimings, "change_spin_timings"},
    {RemoteConfigParam::HiddenPurchaseSystems, "hidden_purchase_systems"},
    {RemoteConfigParam::HiddenWithdrawSystems, "hidden_withdraw_systems"},
    {RemoteConfigParam::PayOutConfig, "withdraw"},
    {RemoteConfigParam::ShowBuyBonusButton, "show_buy_bonus_button"},
    {RemoteConfigParam::TurboGameAbTest, "turbo_game_ab_test"},
    {RemoteConfigParam::TovarrinSlotAvailableReskins, "tovarrin_skins"},
    {RemoteConfigParam::TovarrinSlotDefaultVolatility, "tovarrin_volatility"},
    {RemoteConfigParam::TovarrinSlotAvailableVolatilities, "tovarrin_available_volatilities"},
    {RemoteConfigParam::InboxConfig, "inbox_config"},
    {RemoteConfigParam::TurboGameTextModeAnimSpeedAbTest, "text_mode_anim_speed_ab_test"},
    {RemoteConfigParam::WebViewWindowURL, "web_view_window_url"},
    {RemoteConfigParam::PageVariantConfig, "page_variant_config"},
    {RemoteConfigParam::LobbyNoVerticalList, "lobby_no_vertical_list"},
    {RemoteConfigParam::ParvessinVibrations, "parvessin_vibrations"},
    {RemoteConfigParam::ParvessinDimensions, "parvessin_dimensions"},
    {RemoteConfigParam::LobbyShownHiddenTiles, "lobby_shown_hidden_tiles"},
    {RemoteConfigParam::PrizeValueConfig, "prize_value_config"},
    {RemoteConfigParam::IsDunmarrowScatterDissolveImmediately, "is_dunmarrow_scatter_dissolve_immediately"},
    {RemoteConfigParam::BigWinConfig, "big_win_config"},
    {RemoteConfigParam::SetActiveCollections, "set_active_collections"},
    {RemoteConfigParam::SetSharingCollections, "set_sharing_collections"},
    {RemoteConfigParam::CardsEnabled, "cards_enabled"},
    {RemoteConfigParam::SetSharingPredictions, "set_sharing_predictions"},
    {RemoteConfigParam::ZandorinDisabledIds, "zandorin_disabled_ids"},
    {RemoteConfigParam::ZandorinCardsEnterGamesEnabled, "zandorin_cards_enter_games_enabled"},
    {RemoteConfigParam::AsyncMarketplace, "async_marketplace"},
    {RemoteConfigParam::WithdrawDataLoadTimeout, "withdraw_data_load_timeout"},
    {RemoteConfigParam::ParvessinIsHardModeDefault, "parvessin_is_hard_mode_default"},
    {RemoteConfigParam::ParvessinForceGameMode, "parvessin_force_game_mode"},
    {RemoteConfigParam::ParvessinUseOptimization, "parvessin_use_optimization"},
    {RemoteConfigParam::ParvessinUseChangeButtonStateFix, "parvessin_use_buttons_state_fix"},
    {RemoteConfigParam::SecretWheelEnable, "secret_wheel_enable"},
    {RemoteConfigParam::SensoryTriggers, "sensory_triggers"},
    {RemoteConfigParam::FavoriteTilesGroup, "favorite_tiles_group"},
    {RemoteConfigParam::LobbyFilterMode, "lobby_filter_mode"},
    {RemoteConfigParam::FavoritePanelFolderButtons, "favorite_panel_folder_buttons"},
    {RemoteConfigParam::PushTopics, "push_topics"},
    {RemoteConfigParam::FavoritePanelTilesHideCount, "favorite_panel_tiles_hide_count"},
    {RemoteConfigParam::FavoritePanelAutoHide, "favorite_panel_auto_hide"},
    {RemoteConfigParam::SupportChatUrl, "support_chat_url"},
    {RemoteConfigParam::SupportChatUrlV2, "support_chat_url_v2"},
    {RemoteConfigParam::SupportPingUrl, "support_ping_url"},
    {RemoteConfigParam::InAppHolidaySkin, "inapp_holiday_skin"},
    {RemoteConfigParam::Sparks, "sparks_enabled"},
    {RemoteConfigParam::JossamirPicABTest, "jossamir_pic_AB_test"},
    {RemoteConfigParam::KorvathelWinLinesOrder, "korvathel_win_lines_order_AB_test"},
    {RemoteConfigParam::AssetsCacheReset, "assets_cache_reset"},
    {RemoteConfigParam::TravessinMystery, "travessin_mystery"},
    {RemoteConfigParam::LobbyDifference, "difference_request_allow"},
    {RemoteConfigParam::TravessinMovingAmounts, "travessin_moving_amounts"},
    {RemoteConfigParam::VoiceControlConfig, "voice_control_config"},
};

// Of all markets.
const Json& Shared() {
  // Read at the first call and kept until the program ends, so callers may hold the reference. If
  // the file can't be read, an empty Json takes its place and is kept too: there is no second
  // attempt.
  static const Json defaults = ReadDataFile("config/RemoteDefaults.json").value_or(Json());
  return defaults;
}

}  // namespace

std::string RemoteConfigParamsMapping::GetParamValue(RemoteConfigParam param) {
  auto found = std::ranges::find(keys, param, &std::pair<RemoteConfigParam, const char*>::first);
  // An empty key means that the parameter has no row in `keys`.
  return found == std::end(keys) ? "" : found->second;
}

std::string RemoteConfigParamsMapping::GetDefaultValue(RemoteConfigParam param) {
  switch (param) {
    // The address depends on the current market, so it is asked for at each call. This case comes
    // before the tables, so a "cdn_url" in either of them has no effect here.
    case RemoteConfigParam::CDN:
      return CountryContainer::Current().ContentUrl();
    // For this parameter and AutoSpinsContinue the table holds only the beginning of a key, so one
    // fixed answer serves for all games.
    case RemoteConfigParam::IconVariantPrefix:
      return "Default";
    case RemoteConfigParam::AutoSpinsContinue:
      return "false";
    default:
      break;
  }
  const std::string key = GetParamValue(param);
  // A pointer tells a missing entry from one that is there: a market that sets false or an empty
  // text still overrides the shared value.
  const Json* own = CountryContainer::RemoteDefaults().Find(key);
  // The shared defaults are touched only if the market has no entry of its own.
  const Json& value = own ? *own : Shared()[key];
  // An object or array goes back as JSON, so that the caller can parse it again; numbers, flags
  // and strings take the plain branch.
  return value.IsObject() || value.IsArray() ? value.Write() : value.Text();
}

// The fixed answers from the switch in GetDefaultValue aren't added here; what this returns comes
// from the two tables alone.
Json RemoteConfigParamsMapping::GetDefaults() {
  // A copy, because the shared table must stay the same when the market changes.
  Json all = Shared();
  // The market goes second so that it wins. With a = 1 and b = 2 shared and b = 3 from the market,
  // the result is a = 1 and b = 3. Entries are replaced whole: an object from the market isn't
  // merged with the shared one.
  for (const auto& [key, value] : CountryContainer::RemoteDefaults().Entries()) all.Set(key, value);
  return all;
}

}  // namespace core
