#include "Motifs.h"

namespace
{
struct FRule
{
	const char* Words;
	FMotif Draw;
	FColour Tint; // when the name says no colour
};

// The first rule with a word that the item's name holds decides, so the particular stands before the general.
constexpr FRule Rules[] = {
	// White, for the menus to tint
	{"white_dot|small_white|button_gradient|^line_part|^line_solid|map_color", Motif::Blank, Colour::White},
	{"^cloth_", Motif::Cloth, Colour::White},
	{"bottom_blend", Motif::Fade, Colour::White},
	{"creator_menu", Motif::ArrowPiece, Colour::White},
	{"area_glow", Motif::EdgeGlow, Colour::Gold},
	{"popup_diamond_discount", Motif::Arena, Colour::Blue},
	{"icon_keyboard", Motif::Keyboard, Colour::Steel},
	{"hair_reward|beard_reward|mustache_reward", Motif::Hair, Colour::White},
	{"icon_tattoo", Motif::Tattoo, Colour::Blue},
	{"finger_stars", Motif::ThumbUp, Colour::Gold},

	// Lessons: a ground for the sign that lies on it
	{"^tutorial_1_window|^tutorial_top_window_1$", Motif::Arena, Colour::Red},
	{"^tutorial_2_window|^tutorial_top_window_2$", Motif::Arena, Colour::Blue},
	{"^tutorial_3_window", Motif::Arena, Colour::Purple},
	{"^tutorial_4_window", Motif::Arena, Colour::Green},
	{"^tutorial_5_window", Motif::Arena, Colour::Orange},
	{"dodging_sign|dodge_daily", Motif::Reload, Colour::Cyan},
	{"power_sign", Motif::Shoe, Colour::Red},

	{"icon_update_gradient", Motif::Arrow, Colour::Green},

	// Backgrounds, and what is only called so
	{"energy_drink_left|energy_drink_right", Motif::SideCan, Colour::Blue},
	{"^career_event_background", Motif::HalfTile, Colour::Gold},
	{"prize_circle_background", Motif::HalfDisc, Colour::Silver},
	{"sign_background_won", Motif::Fill, Colour::Bronze.Darker(0.6f)},
	{"sign_background_neutral", Motif::Fill, Colour::Blue.Darker(0.55f)},
	{"gradient|quantity_bg|condition_bg|friend1_bg|bar_bg|status_bg|circle_background|sign_background|plus_background|"
	 "star_fade|frame_shadow|_mask|^mask",
		Motif::Shadow, Colour::Black},
	{"btn_background", Motif::Ring, Colour::Gold},
	{"top_bar_background", Motif::TopBar, Colour::Gold},
	{"figters_background", Motif::Boxer, Colour::Red},
	{"newarenas_airport|newarenas_chinatown|newarenas_metrodome", Motif::Place, Colour::Gold},
	{"vip_background|day_bg", Motif::Arena, Colour::Gold},
	{"energy_bg|globe_bg|tile_bg|background_gym", Motif::Arena, Colour::Blue},
	{"offer_bg|main_bg|champ_bg|churn_bg|newarenas|events_bg|_background$|background_event|img_background|offer_"
	 "background|china_",
		Motif::Arena, Colour::Red},

	// The career map
	{"career_map_gym", Motif::Dumbbell, Colour::Gold},
	{"world_map_icon", Motif::Globe, Colour::Gold},
	{"career_map|career_night_map", Motif::WorldMap, Colour::Blue},
	{"maplogo_active", Motif::Continent, Colour::Cyan},
	{"maplogo|night_asia|night_europe|night_south_america|night_north_america|night_australia", Motif::Continent,
		Colour::Gold},
	{"night_glob", Motif::Globe, Colour::Gold},
	{"vinieta|viniete", Motif::Vignette, Colour::Black},
	{"event_shadow|fake_shadow|percent_shadow|specjal_shadow|shadow_adjustable", Motif::Shadow, Colour::Black},
	{"focus_glow", Motif::Halo, Colour::Gold},
	{"map_focus", Motif::Ring, Colour::Gold},
	{"event_icon_glow|icon_active_glow|night_icon_glow|gym_icon_glow|tutorial_icon_glow", Motif::Halo, Colour::Gold},
	{"event_icon|tutorial_icon|gym_icon_|night_icon|icon_uniqueboss|carrer_ring|carrer_gloves|carrer_boxer|carrer_cup",
		Motif::StageFrame, Colour::Red},
	{"stage_name_frame", Motif::Button, Colour::Gold},
	{"stage_number", Motif::Dot, Colour::Red},
	{"night_switch", Motif::CareerSwitch, Colour::Purple},
	{"swiych", Motif::CareerSwitch, Colour::Gold},
	{"hud_line", Motif::HudLine, Colour::Gold},
	{"stage_highlight|topbar_gold", Motif::Strip, Colour::Gold},
	{"map_button", Motif::Button, Colour::Gold},
	{"splendor_ribbon", Motif::Rays, Colour::Gold},
	{"splendor_banderola", Motif::CornerRibbon, Colour::Red},

	// The seasons
	{"snow_ground", Motif::Fill, Colour::White},
	{"rocket", Motif::Rocket, Colour::Red},
	{"branhes", Motif::Branch, Colour::Green},
	{"pumpkin", Motif::Pumpkin, Colour::Orange},
	{"spider", Motif::Web, Colour::White},
	{"bat_", Motif::Bat, Colour::Black},

	// Controls of the fight
	{"speed_bag|hand_bag|doubleendbag", Motif::SpeedBall, Colour::Red},
	{"heavy_bag|heavybag$", Motif::HeavyBag, Colour::Red},
	{"_rope|jumpingrope", Motif::Rope, Colour::Red},
	{"frame_apply", Motif::Check, Colour::Green},
	{"insideframe|^frame_", Motif::Fill, Colour::Bronze.Darker(0.4f)},
	{"btn_start", Motif::Button, Colour::Red},
	{"joystick_btn", Motif::Stick, Colour::Silver},
	{"joystick_ring|boost_ring|move_ring|btn_background|golden_circle|gold_ring", Motif::Ring, Colour::Gold},
	{"block_frame|only_frame|tap_frame", Motif::BlockFrame, Colour::Silver},
	{"^btn_block_move_single_ml|^btn_dodge_ml|^btn_clinch_ml|^btn_haymakers_ml|^btn_special_ml|^btn_focus_punch_ml",
		Motif::ControlButton, Colour::Red},
	{"_ml$|moves_list|_classic|move_doge|move_left|move_right", Motif::MoveTile, Colour::Red},
	{"btn_block|btn_dodge|btn_clinch|btn_special|btn_boost", Motif::ControlButton, Colour::Red},
	{"boost_badge", Motif::Dot, Colour::Gold},
	{"instantstandup", Motif::Arrow, Colour::Green},
	{"boost_inner_glow|lighting_bg", Motif::Halo, Colour::Gold},
	{"boost_arrow|bonus_arrow|upgrade_arrow|icon_update", Motif::Arrow, Colour::Green},
	{"^icon_rare$", Motif::Stars, Colour::Blue},
	{"^icon_unique$", Motif::Crown, Colour::Gold},
	{"^icon_premium_sets$", Motif::Kit, Colour::Gold},
	{"xp_boost", Motif::Experience, Colour::Blue},
	{"xp_big|xpboost_icon|xp_subscribtion|xp_daily", Motif::Stars, Colour::Blue},
	{"score_boost", Motif::Caption, Colour::Gold},
	{"indi_", Motif::Caption, Colour::Red},
	{"^special_move_basic$|^special_move_basic_2$", Motif::LevelMark, Colour::White},
	{"^special_move_gold_empty", Motif::LevelMark, Colour::Steel.Darker(0.5f)},
	{"^special_move_gold_full", Motif::LevelMark, Colour::Gold},
	{"^boost_|new_boost|^special_move_|^perk|random_boost|boosts_", Motif::BoostIcon, Colour::Gold},
	{"kd_indicator", Motif::Knob, Colour::Red},
	{"icon_kd|knock_down", Motif::Arrow, Colour::Red},
	{"clinch_arrow", Motif::Triangle, Colour::White},
	{"arrow_gray|arrow_white|newsbar_arrows", Motif::Chevron, Colour::Silver},
	{"icon_back|button_back|arrow_back", Motif::Arrow, Colour::White},
	{"volume_slider", Motif::Knob, Colour::Silver},
	{"brightness|palette|picker|icon_color", Motif::Palette, Colour::White},

	// Boxers and what they wear
	{"offer_reward_gloves|_gloves|gloves_", Motif::Glove, Colour::Red},
	{"_shoes|_boots|shoes_", Motif::Shoe, Colour::Red},
	{"_pants|_shorts|pants_", Motif::Shorts, Colour::Red},
	{"avatar_frame|golden_frame", Motif::Frame, Colour::Gold},
	{"devil_chief|two_boxers|unlock_fighters|popup_graphic", Motif::Boxer, Colour::Red},
	{"boxer_frame_boxer|boxer_glow|boxer_mask", Motif::Halo, Colour::Gold},
	{"boxer_frame", Motif::Frame, Colour::Gold},
	{"^icon_avatar_basic$", Motif::Anybody, Colour::Silver},
	{"boxer_small|_avatar|avatar_|skeleton_skin|_style|golem_icon|caveman_icon|djinn_icon|skeleton_icon|husk_icon|"
	 "clown_icon|chief_icon|"
	 "iceberg_icon|scorch_icon|metal_icon|d_evil_icon|sceleton_circle|landon_circle",
		Motif::Portrait, Colour::Gold},
	{"icon_avatar", Motif::Portrait, Colour::Silver},
	{"boxing_night_3rd|boxing_night_2nd|boxing_night_1st", Motif::People, Colour::Gold},
	{"_boxer|boxer_body|boxer_left|boxer_right|_pose|tile_hero|two_hands|irish_star|clown_tournament|golem_tournament|"
	 "butcher_"
	 "tournament",
		Motif::Boxer, Colour::Red},

	// Surfaces
	{"boxing_club_logo", Motif::StageFrame, Colour::Gold},
	{"pugnar_2_logo|boxing_club_text|landon_logo", Motif::GameLogo, Colour::Gold},
	{"offer_title|offer_vs|international_sign|northamerica_sign|europe_sign|asia_sign|australia_sign|"
	 "southamerica_sign|text_icon|img_50percent",
		Motif::Caption, Colour::Gold},
	{"signboard", Motif::Panel, Colour::Gold},
	{"fight_window|function_window|background_popup|rectangle_button|tooltip", Motif::Panel, Colour::Gold},
	{"flip_page|over_line|over_stats|reward_area|rtg_field|upgrading_block", Motif::Panel, Colour::Gold},
	{"frame_rare", Motif::Window, Colour::Blue},
	{"frame_uncommon", Motif::Window, Colour::Green},
	{"frame_common", Motif::Window, Colour::Steel},
	{"window$|window_1|window_2|store_frame", Motif::Window, Colour::Gold},
	{"frame_lock", Motif::Padlock, Colour::Gold},
	{"frame_chain", Motif::Chain, Colour::Gold},
	{"score_frame_straight", Motif::Fill, Colour::Gold},
	{"score_frame_middle", Motif::Slope, Colour::Gold},
	{"gold_frame|silver_frame|vip_frame|avatar_frame|tile_frame|today_frame|apply_icon|rtg_frame|score_frame|move_"
	 "frame|"
	 "insideframe|frame_|frame_line|extendible_frame",
		Motif::Frame, Colour::Gold},
	{"top_bar_button|top_bar_background|holliday_top_bar|bottom_top_bar|^top_bar$", Motif::TopBar, Colour::Gold},
	{"menu_pasek", Motif::Separator, Colour::Steel},
	{"offer_stats_line", Motif::Separator, Colour::Gold},
	{"white_line_corner", Motif::FrameCorner, Colour::White},
	{"^line_|_line", Motif::Strip, Colour::Gold},
	{"newstore_button|back_button|progressbar|pass_progress|gold_bar|bf_bar|red_bar|landon_bar|xpboost_"
	 "bar|bar_btn|round_left|round_middle|round_right|"
	 "post_bar|button_begin|button_gradient",
		Motif::ButtonPiece, Colour::Red},
	{"icon_plus|button_plus|score_plus|stats_plus|stats_background", Motif::Plus, Colour::Green},
	{"premium_bagde", Motif::Ribbon, Colour::Gold},
	{"diamonds_x2|discount_label|discount_badge|discount_tag|label_|sash|ribbon|sale_tape|banderola|bagde|badge_bg",
		Motif::Ribbon, Colour::Red},
	{"lottery_grass", Motif::Grass, Colour::Green},
	{"wood", Motif::Wood, Colour::Leather},
	{"firework_spark", Motif::Dot, Colour::White},
	{"^particle", Motif::Halo, Colour::White},
	{"splendor|shine", Motif::Rays, Colour::Gold},
	{"underlight", Motif::HalfHalo, Colour::Gold},
	{"spotlight|toplight", Motif::Beam, Colour::White},
	{"glow|light_round|boost_lighting|clinch_fx", Motif::Halo, Colour::Gold},
	{"lights_cable", Motif::Strip, Colour::Green},
	{"lights_double", Motif::Lights, Colour::Red},
	{"holliday_light", Motif::Bulb, Colour::Gold},

	// Currencies and rewards
	{"coupon|discount_particle", Motif::Coupon, Colour::Red},
	{"current_offers|starter_pack", Motif::Gift, Colour::Red},
	{"lottery_prize", Motif::Rays, Colour::Gold},
	{"lottery_cards_reward", Motif::Card, Colour::Gold},
	{"coins_pack|black_friday_diamonds|pack_rewards|reward_icon|big_reward|new_prizes|prize_tournament|_"
	 "reward$|offer_reward|rewards_offer",
		Motif::Kit, Colour::Red},
	{"soft_currency|gold_allegro|coins|coin|sc_big", Motif::Coins, Colour::Gold},
	{"hard_currency|diamond|hc_big", Motif::Gems, Colour::Cyan},
	{"energy_drink|drink", Motif::Can, Colour::Blue},
	{"infinit|unlimited", Motif::Ring, Colour::Gold},
	// The heart means condition, and nothing else.
	{"health", Motif::Plus, Colour::Red},
	{"condition|lifeline", Motif::Heart, Colour::Red},
	{"stats_speed", Motif::Shoe, Colour::Red},
	{"stamina", Motif::Lungs, Colour::Gold},
	{"focus", Motif::Target, Colour::Gold},
	{"energy|lighting|speed", Motif::Bolt, Colour::Gold},
	{"haymaker_daily", Motif::Flame, Colour::Orange},
	{"flame|fire", Motif::Flame, Colour::Orange},
	{"card|carsds|rewers|deck|lottery_daily", Motif::Card, Colour::Gold},
	{"belt", Motif::Belt, Colour::Gold},
	{"crown|corone|vip", Motif::Crown, Colour::Gold},
	{"trophy|cup|tournament_daily|win_sign|corona", Motif::Cup, Colour::Gold},
	{"snowflake", Motif::Snowflake, Colour::White},
	{"laur|leaves", Motif::Laurel, Colour::Gold},

	// Signs
	{"counterattacks", Motif::Glove, Colour::Red},
	{"facebook|fb_|google|apple_sign|discord_icon", Motif::Brand, Colour::Blue},
	{"daily_task_icon|all_tasks|bar_task", Motif::TaskList, Colour::Gold},
	{"stats_win", Motif::Cup, Colour::Gold},
	{"stats_lost", Motif::Cross, Colour::Red},
	{"stats_draw", Motif::People, Colour::Silver},
	{"stats_show", Motif::Podium, Colour::Silver},
	{"upgrade_item|upgradable|upgrade_in", Motif::Arrow, Colour::Green},
	{"upgrading_premium|item_level|holiday_decoration", Motif::Stars, Colour::Gold},
	{"edit_icon", Motif::Gear, Colour::White},
	{"connection", Motif::Globe, Colour::Steel},
	{"info", Motif::Brand, Colour::Blue},
	{"specialmove|special_move|superfocus|icon_sale", Motif::Stars, Colour::Gold},
	{"unique_boss_daily", Motif::Crown, Colour::Silver},
	{"legendary_boss_daily", Motif::Crown, Colour::Gold},
	{"customization_daily", Motif::Shorts, Colour::Red},
	{"side_event", Motif::People, Colour::Gold},
	{"klodka|_lock", Motif::Padlock, Colour::Gold},
	{"checked|check|done|complete|_yes", Motif::Check, Colour::Green},
	{"chain", Motif::Chain, Colour::Silver},
	{"img_nope", Motif::Slope, Colour::Red},
	{"icon_x|x_icon|x_09|_no$", Motif::Cross, Colour::White},
	{"notification", Motif::Alert, Colour::Red},
	{"watch_ad|movie", Motif::Film, Colour::Silver},
	{"filmstrip|film", Motif::Film, Colour::Bronze},
	{"leaderboard|statistic|stats_record", Motif::Podium, Colour::Silver},
	{"options|settings", Motif::Gear, Colour::Silver},
	{"online_fight_daily", Motif::Globe, Colour::Cyan},
	{"friends|accound|two_|social|clinch|pvp|online_fight|invite", Motif::People, Colour::Silver},
	{"icon_strength|power|minigames_daily|random_minigame|gym|strength|sila", Motif::Dumbbell, Colour::Silver},
	{"surrender", Motif::Finger, Colour::White},
	{"sound", Motif::Speaker, Colour::White},
	{"controls", Motif::Gamepad, Colour::White},
	{"camera|cam_", Motif::Camera, Colour::White},
	{"clock|timer|time|aim_tile", Motif::Clock, Colour::Gold},
	{"retry|repeat|reroll|random|flip_page", Motif::Reload, Colour::White},
	{"downloading_arrow", Motif::Arrow, Colour::White},
	{"downloading_base", Motif::Tray, Colour::White},
	{"loading|downloading", Motif::Spinner, Colour::White},
	{"pause", Motif::Pause, Colour::White},
	{"finger|tap_area|grot|bolec", Motif::Finger, Colour::White},
	{"^triangle", Motif::Triangle, Colour::Silver},
	{"arrow|swoosh|icon_skip|triangle", Motif::Arrow, Colour::Gold},
	{"shield|block|parry|dodge|dodging", Motif::Shield, Colour::Blue},
	{"star", Motif::Stars, Colour::Gold},
	// Beside coins, which are golden.
	{"rtg_token", Motif::Medal, Colour::Silver},
	{"token|medal|no_ads|no_offers|badge", Motif::Medal, Colour::Gold},
	{"popup_dots", Motif::Dots, Colour::Silver},
	{"dot_inactive", Motif::Dot, Colour::Steel.Darker(0.5f)},
	{"dot", Motif::Dot, Colour::Silver},
	{"eye_", Motif::Eye, Colour::Blue},
	{"face_section", Motif::Face, Colour::White},
	{"hair|beard|mustache", Motif::Hair, Colour::White},
	{"tattoo", Motif::Tattoo, Colour::Blue},
	{"store_icon|shop|bar_store|icon_buy", Motif::Cart, Colour::White},
	{"home", Motif::House, Colour::White},
	{"contract", Motif::Contract, Colour::Red},
	{"premium_set|pack|gift|icon_cards", Motif::Gift, Colour::Red},
	{"bar_fight_icon", Motif::Glove, Colour::White},
	{"bar_fight|haymaker|punch|ko_daily|unique|rare|boss", Motif::Glove, Colour::Red},
	{"globe", Motif::Globe, Colour::Cyan},

	// What is left by its form
	{"slot_empty|placeholder", Motif::Panel, Colour::Steel},
	{"button|btn", Motif::Button, Colour::Red},
	{"background|_bg|bg_|window|offer|popup|tile|china|newarenas|energy_bg|globe_bg|pedestal", Motif::Arena,
		Colour::Red},
};

/// The colour that a name speaks of, or the other.
FColour TintOf(const std::string& Name, FColour Other)
{
	constexpr std::pair<const char*, FColour> Tints[] = {
		{"locked|locket|_gray|_grey|_off$|_off_|_empty|_black|_dark", Colour::Steel.Darker(0.35f)},
		{"platinum|rtg_frame_4", FColour::Hex(0xb8e3ee)}, {"silver|rtg_frame_2", Colour::Silver},
		{"bronze|brown|rtg_frame_1", Colour::Bronze},
		{"gold|_premium_gloves|_premium_shoes|_premium_shorts|_asset_gloves|_asset_pants|_asset_shoes", Colour::Gold},
		{"green", Colour::Green}, {"_red", Colour::Red}, {"blue", Colour::Blue}, {"orange", Colour::Orange},
		{"pink", FColour::Hex(0xf06aa8)}, {"yellow", Colour::Gold}, {"white", Colour::White}};
	// As their sets in Clothes.json.
	constexpr std::pair<const char*, FColour> Wearers[] = {{"^caveman", FColour::Hex(0xd6c8a8)},
		{"^chief", FColour::Hex(0xaa5a28)}, {"^golem", FColour::Hex(0x965032)}, {"^husk", FColour::Hex(0xc8b46e)},
		{"^iceberg", FColour::Hex(0x245caa)}};
	for (const auto& [Words, Tint] : Tints)
		if (HasWord("_" + Name, Words))
			return Tint;
	for (const auto& [Wearer, Tint] : Wearers)
		if (HasWord(Name, Wearer) && HasWord(Name, "_gloves$|_pants$|_shoes$"))
			return Tint;
	return Other;
}
}

bool HasWord(std::string_view Name, std::string_view Words)
{
	while (!Words.empty())
	{
		const size_t End = std::min(Words.find('|'), Words.size());
		std::string_view Word = Words.substr(0, End);
		Words.remove_prefix(std::min(End + 1, Words.size()));
		const bool AtStart = Word.starts_with('^'), AtEnd = Word.ends_with('$');
		Word = Word.substr(AtStart, Word.size() - AtStart - AtEnd);
		const size_t Place = AtEnd && Name.size() >= Word.size() ? Name.size() - Word.size() : 0;
		if (AtStart || AtEnd ? Name.substr(Place, Word.size()) == Word && (!AtStart || Place == 0)
							 : Name.find(Word) != Name.npos)
			return true;
	}
	return false;
}

void PaintItem(const FPen& Pen, const std::string& ItemName)
{
	std::string Name = ItemName.substr(ItemName.find('_') + 1);
	for (char& C : Name)
		C = char(std::tolower(uint8_t(C)));

	const bool MayBeFlag = Name.starts_with("career_flag") || std::isdigit(uint8_t(Name[0]));
	if (MayBeFlag && PaintFlag(Pen, Name))
		return;
	if (IsTown(Name))
		return Motif::Town(Pen, Colour::White, Name);
	for (const FRule& Rule : Rules)
		if (HasWord(Name, Rule.Words))
			return Rule.Draw(Pen, TintOf(Name, Rule.Tint), Name);
	Motif::Label(Pen, TintOf(Name, Colour::Steel), Name);
}
