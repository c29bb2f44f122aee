#include "EventScreens/PG2StarChampionshipLastFightTile.h"

#include "Customization/BoxerPortrait.h"
#include "Events/PG2ControllerStarChampionship.h"
#include "Events/PG2ControllerStarChampionshipMaster.h"
#include "Events/PG2StarChampionshipTypes.h"
#include "EventScreens/PG2StarChampionshipFightsRecordList.h"
#include "EventScreens/PG2StarChampionshipStatsGrouped.h"
#include "Fighter/PG2FighterProfile.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "Items/PG2ControllerItems.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/GhostOpponent.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2ProfilesManager.h"
#include "Shared/PG2Palette.h"
#include "UI/Widgets/WidgetSwitcher.h"
#include "UMG/Common/ButtonEvents.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2Image.h"
#include "UMG/Common/WidgetHelpers.h"

using namespace WidgetHelpers;

namespace
{
constexpr int32 Lost = 0, Won = 1;
constexpr int32 OpenClass = static_cast<int32>(EStarChampionshipClass::ESCC_OPEN_CLASS);

/** The player's boxer, in the skin that he was entered with. */
FEventOpponent MakeChampion(const UPG2GameInstance& Game, const UPG2PlayerProfile& Profile, const FString& Boxer)
{
	FEventOpponent Champion = MakeGhostOpponent(Game, Profile);
	const UPG2ControllerItems& Items = *Game.GetControllerItems();
	const FString Skin = Game.GetControllerStarChampionshipMaster()->FindSCBoxer(Boxer).ItemUID;
	if (Skin.IsEmpty() || !Items.FindItem(Skin))
		return Champion;
	Champion.ItemIds.RemoveAll(
		[&](const FString& Worn)
		{
			const FCustomizable* Old = Items.FindItem(FEventOpponent::GetItemUID(Worn));
			return Old && Old->Category == ECustomizableAppearanceType::ECAT_Body;
		});
	Champion.ItemIds.Add(Skin);
	return Champion;
}

/** The fights are decided by numbers, and so are the knockouts among them: the same for everybody who looks. */
int32 CountKnockouts(const FString& Name, int64 JoinTime, int32 Wins)
{
	int64 Sum = JoinTime;
	for (const TCHAR Char : Name)
		Sum += static_cast<int8>(Char);
	return Wins > 0 ? static_cast<int32>(Sum % Wins) : 0;
}
}

void UPG2StarChampionshipLastFightTile::NativeOnInitialized()
{
	Super::NativeOnInitialized();
	SetText(TitleTextBlock, GetText(TEXT("STAR_CHAMPIONSHIP"), TEXT("LAST_FIGHT")));
	OnClick(FightRecordButton, &UPG2StarChampionshipLastFightTile::OnFightsRecordReleased);
	ShowWaitText(false);
	Show(StatsRef, false);
}

void UPG2StarChampionshipLastFightTile::ShowResult(int32 Result, UPG2TextBlock* Text, UPG2Image* Background)
{
	static const TCHAR* const Keys[] = {TEXT("PRELOSS"), TEXT("PREWIN"), TEXT("PREDRAW")};
	if (Result >= 0 && Result < static_cast<int32>(std::size(Keys)))
		SetText(Text, GetText(TEXT("BOXER'SPRESENTATION"), Keys[Result]));
	if (Background)
		Background->SetColorAndOpacity(Result == Lost ? PaletteRed : Result == Won ? PaletteGreen : PaletteSlate);
}

void UPG2StarChampionshipLastFightTile::ShowWaitText(bool bEliminated)
{
	SetText(TitleWaitTextBlock,
		bEliminated ? GetText(TEXT("STAR_CHAMPIONSHIP"), TEXT("YOU HAVE BEEN ELIMANTED! GOOD LUCK NEXT TIME!"))
					: GetText(TEXT("BOXER'SPRESENTATION"), TEXT("TRAIN AND PREPARE FOR THE NEXT ROUND!")));
	if (ContentSwitcher)
		ContentSwitcher->SetActiveWidgetIndex(0);
}

void UPG2StarChampionshipLastFightTile::ShowLastFight(const FPG2StarChampionshipFightResult& Fight)
{
	if (ContentSwitcher)
		ContentSwitcher->SetActiveWidgetIndex(1);
	ShowResult(Fight.Result, MatchResultTextBlockRef, MatchResultBGImageRef);
	if (OpponentId == Fight.OpponentId)
		return;
	OpponentId = Fight.OpponentId;
	RequestOpponentProfile();
}

void UPG2StarChampionshipLastFightTile::RequestOpponentProfile()
{
	// Nobody was there for a fight that the player missed.
	UPG2ProfilesManager* Profiles = GetPG2GameInstance()->GetProfilesManager();
	if (OpponentId > 0 && Profiles)
		Profiles->GetPlayerProfile(OpponentId,
			FPG2OnProfileDownloaded::CreateUObject(this, &UPG2StarChampionshipLastFightTile::OnOpponentProfileLoaded));
}

void UPG2StarChampionshipLastFightTile::NativeTick(const FGeometry& MyGeometry, float InDeltaTime)
{
	Super::NativeTick(MyGeometry, InDeltaTime);
	if (RetryCountdown <= 0.0f)
		return;
	RetryCountdown -= InDeltaTime;
	if (RetryCountdown <= 0.0f)
		RequestOpponentProfile();
}

void UPG2StarChampionshipLastFightTile::OnOpponentProfileLoaded(UPG2PlayerProfile* Profile, bool bSuccess)
{
	constexpr float LongestPause = 120.0f;
	// The next fight may have been decided meanwhile. Its opponent has been asked for, too.
	if (Profile && Profile->GetAccountId() != OpponentId)
		return;
	const UPG2FighterProfile* Fighter = bSuccess && Profile ? Profile->GetCurrentFighter() : nullptr;
	if (!Fighter)
	{
		// An account may be gone for good.
		RetryPause = FMath::Min(RetryPause * 2.0f, LongestPause);
		RetryCountdown = RetryPause;
		return;
	}
	const FString Name = GetShownName(*Fighter).ToUpper();
	const FStarChampionshipState State =
		FStarChampionshipState::FromText(Profile->GetChampionshipText(OpenClass), OpenClass);
	int32 Wins = 0, Losses = 0;
	for (const FPG2StarChampionshipFightResult& Fight : State.FightResults)
	{
		Wins += Fight.Result == Won;
		Losses += Fight.Result == Lost;
	}
	SetText(BoxerNameTextBlock, Name);
	SetText(FightRecordTextBlockRef,
		FString::Printf(TEXT("%d-%d, %d KO"), Wins, Losses, CountKnockouts(Name, State.JoinTime, Wins)));
	if (BoxerImageRef)
		BoxerPortrait::Show(*BoxerImageRef, MakeChampion(*GetPG2GameInstance(), *Profile, State.Boxer),
			TEXT("IT_icon_avatar_basic"), FMath::RandHelper(BoxerPortrait::PoseCount));
	Show(StatsRef, true);
	if (StatsRef)
		StatsRef->Build(State.Stats, false);
}

void UPG2StarChampionshipLastFightTile::OnFightsRecordReleased()
{
	if (!GetPG2GameInstance()->GetControllerStarChampionshipOpenClass()->GetShownFights().IsEmpty())
		UPG2StarChampionshipFightsRecordList::Open(*GetHUD());
}
