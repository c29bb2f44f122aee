#pragma once

#include "Core/String.h"

// Texts that several areas of the game must spell alike.

inline constexpr const TCHAR* ProfilesFolderName = TEXT("Profiles/");
inline constexpr const TCHAR* PlayerProfileFileName = TEXT("PlayerProfile.bin");

// What the player is doing, as friends and the server see it.
inline constexpr const TCHAR* InMenuState = TEXT("InMenu");
inline constexpr const TCHAR* InFightState = TEXT("InFight");
inline constexpr const TCHAR* DefaultPlayerState = InMenuState;
inline constexpr const TCHAR* LowEndTag = TEXT("LowEnd");

inline constexpr const TCHAR* UnsetName = TEXT("UNSET");
inline constexpr const TCHAR* DeviceUserNameKey = TEXT("DeviceUserName");

// Fields of the records that players keep on the server.
inline constexpr const TCHAR* CustomDataTagS = TEXT("s");
inline constexpr const TCHAR* CustomDataTagL = TEXT("l");
inline constexpr const TCHAR* CustomDataTagV = TEXT("v");
inline constexpr const TCHAR* CustomDataTagF = TEXT("f");
inline constexpr const TCHAR* CustomDataTagB = TEXT("b");
inline constexpr const TCHAR* CustomDataTagT = TEXT("t");
inline constexpr const TCHAR* CustomDataTagC = TEXT("c");
inline constexpr const TCHAR* CustomDataTagR = TEXT("r");
inline constexpr const TCHAR* CustomDataTagU = TEXT("u");
inline constexpr const TCHAR* CustomDataTagE = TEXT("e");
inline constexpr const TCHAR* CustomDataTagA = TEXT("a");

// What the server may tell the game to do.
inline constexpr const TCHAR* AddGoldCommand = TEXT("add-gold");
inline constexpr const TCHAR* AddDiamondsCommand = TEXT("add-diamonds");
inline constexpr const TCHAR* PopupCommand = TEXT("popup");
inline constexpr const TCHAR* AddVipCommand = TEXT("add-vip");

inline constexpr const TCHAR* CheckInRequestTag = TEXT("ChkIn");
inline constexpr const TCHAR* RemoveNetworkRequestTag = TEXT("RmNet");
inline constexpr const TCHAR* AddNetworkRequestTag = TEXT("AddNet");

// Avatars are loaded and dropped in groups, one for each place that shows them.
inline constexpr const TCHAR* AvatarGroupProfileBig = TEXT("PBig");
inline constexpr const TCHAR* AvatarGroupProfileNormal = TEXT("PNorm");
inline constexpr const TCHAR* AvatarGroupMainHubFriends = TEXT("MHFriends");
inline constexpr const TCHAR* AvatarGroupFriends = TEXT("Friends");
inline constexpr const TCHAR* AvatarGroupInvitables = TEXT("Invitables");
inline constexpr const TCHAR* AvatarGroupCareerFight = TEXT("CFight");
inline constexpr const TCHAR* AvatarGroupCareerLeaderboard = TEXT("CLB");
inline constexpr const TCHAR* AvatarGroupCareerMap = TEXT("CMap");
inline constexpr const TCHAR* AvatarGroupGymLeaderboard = TEXT("GymLB");
inline constexpr const TCHAR* AvatarGroupTrainingHud = TEXT("TrainHUD");
inline constexpr const TCHAR* AvatarGroupBoxingNightLeaderboard = TEXT("BoxingNightLB");

// What a boxer wears when nothing else is known.
inline constexpr const TCHAR* DefaultOutfitGloves = TEXT("normal_gloves_5");
inline constexpr const TCHAR* DefaultOutfitPants = TEXT("normal_pants_5");
inline constexpr const TCHAR* DefaultOutfitShoes = TEXT("normal_shoes_5");
inline constexpr const TCHAR* DefaultOutfitHair = TEXT("hair_16");
inline constexpr const TCHAR* DefaultOutfitList = TEXT("normal_gloves_5, normal_pants_5, normal_shoes_5, hair_16");
inline constexpr const TCHAR* DefaultBodyItem = TEXT("body_1");

// Configuration sections that more than one controller reads.
inline constexpr const TCHAR* RemoteMLSection = TEXT("RemoteML");
inline constexpr const TCHAR* SegmentationFeaturesGroup = TEXT("SegmentationFeatures");

// Whose content packages are cancelled together.
inline constexpr const TCHAR* PackageTagNone = TEXT("PackageTagNone");
inline constexpr const TCHAR* PackageTagCustomization = TEXT("PackageTagCustomization");

// Rendered pictures that are kept on the disk.
inline constexpr const TCHAR* TextureCacheName = TEXT("Cache");
inline constexpr const TCHAR* TextureCacheTag = TEXT("ctc");
inline constexpr const TCHAR* TextureCacheDefaultName = TEXT("Default");
inline constexpr const TCHAR* RenderIconPrefix = TEXT("ri_");

inline constexpr const TCHAR* GymLevelPath = TEXT("/Game/Maps/Level04/Level04Gym__p");
inline constexpr const TCHAR* RandomPackName = TEXT("RANDOMPACK");
inline constexpr const TCHAR* TournamentIsOverName = TEXT("TournamentIsOver");
/** Stands in translated texts where the price goes. */
inline constexpr const TCHAR* PricePlaceholder = TEXT("_PRICE_");
inline constexpr const TCHAR* DashText = TEXT("-");
