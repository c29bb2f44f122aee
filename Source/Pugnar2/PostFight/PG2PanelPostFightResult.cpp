#include "PostFight/PG2PanelPostFightResult.h"

#include "Career/FightMode.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2PanelMenuCarrierFight.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlParticleEmitter.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Fight/PG2ControllerCurrentFight.h"
#include "Fighter/ShownName.h"
#include "Game/PG2ControllerSound.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2MenuManager.h"
#include "HUD/InterfaceSound.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Online/PG2ControllerOnlineFight.h"
#include "PostFight/PG2PanelPostFight.h"
#include "Profile/PG2PlayerProfile.h"
#include "Server/PG2ControllerServer.h"
#include "ServerData/PG2FriendsManager.h"
#include "Social/PG2ControllerFriends.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "Shared/PayingTap.h"
#include "Store/PG2VipManager.h"

namespace
{
constexpr float BannerDelay = 0.1f;
constexpr float BannerSeconds = 3.0f;
/** Nobody is kept here by a server that doesn't answer. */
constexpr float LongestWaitForRanking = 5.0f;

struct FBanner
{
	const TCHAR* Text;
	const TCHAR* Sound;
	FLinearColor Color;
};
constexpr FBanner Banners[] = {
	{TEXT("YOU WIN!"), TEXT("MSX_WIN"), PaletteLightOrange},
	{TEXT("YOU LOSE!"), TEXT("MSX_LOSE"), {0.9f, 0.06f, 0.04f}},
	{TEXT("DRAW!"), TEXT("MSX_DRAW"), PaletteWhite},
};

/** Null for a fight without a result: then the last one stays. */
const FBanner* FindBanner(EFightResult Result)
{
	if (Result == EFightResult::EFR_None)
		return nullptr;
	if (IsWin(Result))
		return &Banners[0];
	return Result == EFightResult::EFR_Draw ? &Banners[2] : &Banners[1];
}

/** Sounds of the last round that nobody wants to hear any longer. */
constexpr ESounds SoundsToEnd[] = {
	ESounds::HeartBeat, ESounds::BreathingNormal, ESounds::BreathingFast, ESounds::BreathingKnockedOut};
}

void UPG2PanelPostFightResult::OnShow()
{
	GetHUD()->ChangeTopBarState(false);
	if (UPG2ControllerSound* Sound = GetGameInstance()->GetControllerSound())
	{
		for (const ESounds Each : SoundsToEnd)
			Sound->QueueSound(Each, 0.5f, 0.01f, 0.0f);
	}
	BannerShade->SetActive(false);
	Table->SetActive(false);
	TapText->SetText(GetText(TEXT("INGAME"), TEXT("TAP TO SKIP")));
	EnterPhase(EPhase::Waiting);
	bWantsToLeave = false;
}

void UPG2PanelPostFightResult::EnterPhase(EPhase NewPhase)
{
	Phase = NewPhase;
	PhaseTime = 0.0f;
}

void UPG2PanelPostFightResult::Tick(float DeltaSeconds)
{
	PhaseTime += DeltaSeconds;
	if (Phase == EPhase::Waiting && PhaseTime > BannerDelay)
		ShowBanner();
	else if (Phase == EPhase::Banner && PhaseTime > BannerSeconds)
		ShowTable();
	else if (Phase == EPhase::Table && bWantsToLeave
		&& (!GetGameInstance()->GetControllerOnlineFight()->IsBeingRanked() || PhaseTime > LongestWaitForRanking))
		Continue();
}

EFightResult UPG2PanelPostFightResult::GetResult() const
{
	return GetGameInstance()->GetControllerCareer()->GetLastFightResult();
}

void UPG2PanelPostFightResult::ShowBanner()
{
	EnterPhase(EPhase::Banner);
	BannerShade->SetActive(true);
	if (const FBanner* Banner = FindBanner(GetResult()))
	{
		BannerText->SetText(GetText(TEXT("INGAME"), Banner->Text));
		BannerText->SetTextColor(Banner->Color);
		InterfaceSound::Play(Banner->Sound);
	}
	UTWHUDTweenManager& Tweens = *Owner->TweenManager;
	Tweens.AddOrReplaceTween(BannerShade, TEXT("Fade"), &BannerShade->Alpha, 0.0f, 1.0f, {.Duration = 0.3f});
	Tweens.AddOrReplaceTween(BannerText, TEXT("BouncingText"), &BannerText->Scale, FVector2D(2.5f), FVector2D(1.0f),
		{.Duration = 0.7f, .Method = InterpolationMethod_Bounce});
	InterfaceSound::Play(TEXT("CUE_GUI_WINDRAWLOOSE"));
	if (!IsWin(GetResult()))
		return;
	for (UPG2ControlParticleEmitter* Emitter : Confetti)
		Emitter->StartEmitting();
}

void UPG2PanelPostFightResult::ShowTable()
{
	constexpr float FadeSeconds = 0.3f, SecondsBetweenLines = 0.35f;
	EnterPhase(EPhase::Table);
	FillNames();
	FillCounts();
	Table->SetActive(true);
	UTWHUDTweenManager& Tweens = *Owner->TweenManager;
	Tweens.AddOrReplaceTween(Table, TEXT("FadeIn"), &Table->Alpha, 0.0f, 1.0f, {.Duration = FadeSeconds});
	for (int32 Index = 0; Index < Lines.Num(); ++Index)
	{
		Lines[Index]->Alpha = 0.0f;
		Tweens.AddOrReplaceTween(Lines[Index], TEXT("FadeIn"), &Lines[Index]->Alpha, 0.0f, 1.0f,
			{.Duration = FadeSeconds, .Delay = SecondsBetweenLines * (Index + 1)});
	}
	TapText->SetText(GetText(TEXT("INGAME"), TEXT("TAP TO CONTINUE")));
	// A double tap that skips the banner doesn't skip this as well.
	FPayingTap::NoteView();
}

void UPG2PanelPostFightResult::FillNames()
{
	const UPG2GameInstance& Game = *GetGameInstance();
	FillSide(*OpponentAvatar, *OpponentName, *Game.GetOpponentProfile());
	const int32 OpponentId = Game.GetControllerServer()->GetOpponentAccountId();
	FriendButton->SetActive(FFightMode::Chosen(Game).bAgainstPlayer && !Game.IsOfflineMode() && OpponentId != 0
		&& !Game.GetFriendsController()->IsFriend(OpponentId) && GetInviting()->CanInvite(OpponentId));
}

void UPG2PanelPostFightResult::FillSide(
	UPG2ControlPlayerAvatar& Avatar, UTWHUDTextBox& Name, const UPG2PlayerProfile& Profile) const
{
	const UPG2FighterProfile* Fighter = Profile.GetCurrentFighter();
	Avatar.SetPlayer(&Profile);
	if (const UPG2VipManager* Club = UPG2VipManager::Find(GetGameInstance()))
		Avatar.SetVipLevel(Club->GetVipLevelForProfile(Profile));
	if (!Fighter)
		return;
	Name.SetText(GetShownName(*Fighter));
	Avatar.ShowFace(*Fighter);
}

UPG2FriendsInviting* UPG2PanelPostFightResult::GetInviting() const
{
	return GetGameInstance()->GetControllerServer()->GetFriendsManager()->GetFriendsInviting();
}

void UPG2PanelPostFightResult::AskForFriendship()
{
	FriendButton->SetActive(false);
	GetInviting()->InviteFriend(GetGameInstance()->GetControllerServer()->GetOpponentAccountId());
}

void UPG2PanelPostFightResult::FillCounts()
{
	const UPG2CurrentFightController& Fight = *GetGameInstance()->GetFightController();
	const EFightResult Result = GetResult();
	const FString Nothing = TEXT("-");
	const FString Knockout = GetText(TEXT("INGAME"), TEXT("KO"));
	int32 PlayerSum = 0, OpponentSum = 0;
	const auto Fill = [&](int32 Line, const FString& Player, const FString& Opponent)
	{
		PlayerCounts[Line]->SetText(Player);
		OpponentCounts[Line]->SetText(Opponent);
	};
	const int32 Sum = Lines.Num() - 1;
	const int32 LastRound = FMath::Min(Fight.GetCurrentRound(), Sum - 1);
	for (int32 Round = 0; Round < Sum; ++Round)
	{
		// A knockout comes before the jury.
		const bool bJudged = Round < LastRound || (Round == LastRound && !IsKnockout(Result));
		Fill(Round, Nothing, Nothing);
		if (!bJudged || !Fight.PlayerRoundStatistics.IsValidIndex(Round))
			continue;
		const int32 Player = Fight.PlayerRoundStatistics[Round].RoundJuryScore;
		const int32 Opponent = Fight.OpponentRoundStatistics[Round].RoundJuryScore;
		Fill(Round, FString::FromInt(Player), FString::FromInt(Opponent));
		PlayerSum += Player;
		OpponentSum += Opponent;
	}
	if (IsKnockout(Result))
	{
		for (const int32 Line : {LastRound, Sum})
			Fill(Line, IsWin(Result) ? Knockout : Nothing, IsWin(Result) ? Nothing : Knockout);
	}
	else
		Fill(Sum, FString::FromInt(PlayerSum), FString::FromInt(OpponentSum));
}

void UPG2PanelPostFightResult::OnTapped()
{
	if (Phase == EPhase::Banner)
		ShowTable();
	else if (Phase == EPhase::Table)
		bWantsToLeave = true;
}

void UPG2PanelPostFightResult::Continue()
{
	EnterPhase(EPhase::Left);
	const UPG2GameInstance& Game = *GetGameInstance();
	// Who plays by himself goes straight into the next fight.
	Game.GetMenuManager()->SetInitialPanelToShow(
		Game.IsOfflineMode() ? UPG2PanelMenuCarrierFight::StaticClass() : UPG2PanelPostFight::StaticClass(), true);
	Game.GetFightController()->BackToMenuLevel();
}
