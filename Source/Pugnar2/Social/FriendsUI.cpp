#include "Social/FriendsUI.h"

#include "Controls/PG2ControlRhomboid.h"
#include "Controls/RewardLook.h"
#include "Core/OnScreenMessages.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2LeaderboardPVP.h"
#include "ServerData/PG2LeaderboardsManager.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2ControlPlayerAvatarWidget.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/PG2RhomboidButtonWithIconWidget.h"
#include "UMG/Common/WidgetHelpers.h"

FString FriendsUI::GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("FRIENDS"), Key);
}

FString FriendsUI::GetText(const TCHAR* Key, int64 Number)
{
	return GetText(Key).Replace(TEXT("<X>"), *FString::Printf(TEXT("%lld"), static_cast<long long>(Number)));
}

FString FriendsUI::DescribeRewards(const TArray<FString>& Rewards)
{
	TArray<FString> Descriptions;
	for (const FString& Reward : Rewards)
	{
		const FRewardLook Look = FRewardLook::Find(Reward);
		Descriptions.Add(Look.Tag.IsEmpty() ? Look.GetCountedTitle() : Look.GetCaption() + TEXT(" ") + Look.Tag);
	}
	return FString::Join(Descriptions, TEXT(", "));
}

FString FriendsUI::NameRewards(const TArray<FString>& Rewards)
{
	TArray<FString> Names;
	for (const FString& Reward : Rewards)
		Names.Add(FRewardLook::Find(Reward).GetCountedTitle());
	return FString::Join(Names, TEXT(", "));
}

FString FriendsUI::GetPlayerName(const UPG2PlayerProfile& Profile)
{
	const UPG2FighterProfile* Fighter = Profile.GetCurrentFighter();
	return Fighter ? GetShownName(*Fighter) : FString();
}

void FriendsUI::ShowPlayer(
	const UPG2PlayerProfile& Profile, UPG2ControlPlayerAvatarWidget* AvatarWidget, UPG2TextBlock* NameBlock)
{
	WidgetHelpers::SetText(NameBlock, GetPlayerName(Profile));
	if (!AvatarWidget)
		return;
	AvatarWidget->Initialize();
	AvatarWidget->SetupFromProfile(&Profile);
}

void FriendsUI::ShowPlayerInCapitals(
	const UPG2PlayerProfile& Profile, UPG2ControlPlayerAvatarWidget* AvatarWidget, UPG2TextBlock* NameBlock)
{
	ShowPlayer(Profile, AvatarWidget, NameBlock);
	WidgetHelpers::SetText(NameBlock, GetPlayerName(Profile).ToUpper());
}

void FriendsUI::ShowBelt(UTWHUDImage& Image, const UPG2FighterProfile& Fighter)
{
	const UPG2GameInstance& Game = *Image.Owner->GetGameInstance<UPG2GameInstance>();
	const FPVPLeague& League =
		Game.GetControllerServer()->GetLeaderboardsManager()->GetPVPLeaderboard()->GetLeagueForPoints(
			static_cast<int32>(Fighter.GetEloRating()));
	Image.SetImageIndex(UPG2HUDAssets::Get()->GetImageId(League.GetBadge()), false, true);
}

void FriendsUI::MakeGreyArea(UTWHUDObject* Row, const FName& Area)
{
	UPG2ControlRhomboid* Ground = UPG2ControlRhomboid::Create(Row, Area);
	Ground->StartColor = {0.2431f, 0.2431f, 0.2431f, 1.0f};
	Ground->EndColor = {0.113f, 0.13f, 0.15f, 0.76f};
}

void FriendsUI::TellDevelopers(const FString& Text)
{
	FOnScreenMessages::Get().Add(5.0f, FColor::Cyan, Text);
}

void FriendsUI::SetCaption(UPG2RhomboidButtonWidget* Button, const TCHAR* Key)
{
	if (!Button)
		return;
	Button->Initialize();
	Button->SetButtonText(GetText(Key));
}

void FriendsUI::SetGiftCaption(UPG2RhomboidButtonWithIconWidget* Button, const TCHAR* Key)
{
	SetCaption(Button, Key);
	if (Button && Button->IconImageRef)
		Button->IconImageRef->ShowAtlasItem(TEXT("IT_icon_pack"));
}

void FriendsUI::SetEnabled(UPG2RhomboidButtonWidget* Button, bool bEnabled)
{
	if (!Button)
		return;
	Button->Initialize();
	Button->ButtonRef->SetIsEnabled(bEnabled);
}
