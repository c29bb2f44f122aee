#include "Career/PG2PanelMenuCarrierFight.h"

#include "Animation/SkeletalMeshComponent.h"
#include "Appearance/PG2CustomizationComponent.h"
#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Career/FightMode.h"
#include "Career/OpponentFighter.h"
#include "Career/PG2CareerMenuStageOpponentTileWidget.h"
#include "Career/PG2ControllerCareer.h"
#include "Career/PG2ControllerCondition.h"
#include "Career/PG2FrameCenterBackground.h"
#include "Career/PG2NewCareer.h"
#include "Career/PG2PanelMenuCarrierPlayerStats.h"
#include "Fighter/PG2FighterProfile.h"
#include "Fighter/ShownName.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "Gym/PG2ControlSpecialMoveIcon.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"
#include "Menu/PG2BoxerMenuOpponent.h"
#include "Menu/PG2SceneManager.h"
#include "MenuHUD/PG2HUD.h"
#include "Object/AssetLoading.h"
#include "PreFight/PG2PanelPreFightSuggestions.h"
#include "Profile/PG2PlayerProfile.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Shared/GameText.h"
#include "Social/PG2ControllerFriends.h"
#include "UI/Canvas/MaterialInterface.h"
#include "World/World.h"

namespace
{
FString GetText(const TCHAR* Key)
{
	return ::GetText(TEXT("CAREER"), Key);
}

/** Blanks become line breaks, so that a title stands in the middle like a poster. */
FString MakePoster(const FString& Title)
{
	return Title.Replace(TEXT(" "), TEXT("\n"));
}

void PaintBlack(const APG2BoxerMenu& Boxer)
{
	UMaterialInterface* Black = LoadObject<UMaterialInterface>(nullptr, TEXT("/Game/Characters/Boxer/M_Silhouette"));
	for (USkeletalMeshComponent* Part : {Boxer.Mesh, Boxer.MeshBoots, Boxer.MeshPants, Boxer.MeshGloves,
			 Boxer.MeshBeard, Boxer.MeshHairSK, Boxer.MeshMustache})
	{
		for (int32 Element = 0; Part && Element < Part->GetNumMaterials(); ++Element)
			Part->SetMaterial(Element, Black);
	}
}
}

UPG2ControllerCareer* UPG2PanelMenuCarrierFight::GetCareer() const
{
	return GetGameInstance()->GetControllerCareer();
}

const FFightMode& UPG2PanelMenuCarrierFight::GetMode() const
{
	return FFightMode::Of(Fight.EventType);
}

UPG2FighterProfile* UPG2PanelMenuCarrierFight::GetPlayerFighter() const
{
	return GetPlayerProfile()->GetCurrentFighter();
}

UPG2FighterProfile* UPG2PanelMenuCarrierFight::GetOpponentFighter() const
{
	return GetGameInstance()->GetOpponentProfile()->GetCurrentFighter();
}

void UPG2PanelMenuCarrierFight::SetFightInfo(const FCareerEventSettings& FightRecord)
{
	Fight = FightRecord;
	bFightOutdated = false;
	// Advice for the fight before leads to this one now.
	GetNavigation()->LeaveWay(GetNavigation()->FindPanel<UPG2PanelPreFightSuggestions>());
	// A place in the career leaves no room for what another mode had chosen before.
	if (GetCareer()->GetCurrentChapterIndex() >= 0)
		GetCareer()->ClearEventOverride();
	if (Fight.Opponents.IsEmpty())
		Opponent = {};
	else
		PickOpponent();
}

void UPG2PanelMenuCarrierFight::PickOpponent()
{
	const int32 Count = Fight.Opponents.Num();
	OpponentIndex = FMath::Clamp(GetMode().ChooseOpponent(*GetGameInstance(), Count), 0, Count - 1);
	Opponent = Fight.Opponents[OpponentIndex];
	if (!GetMode().bOpponentsHaveStats)
		GetCareer()->PrepareOpponent(Opponent, OpponentIndex, GetGameInstance()->IsOfflineMode());
}

void UPG2PanelMenuCarrierFight::PrepareOfflineFight()
{
	constexpr int32 OfflineStage = 11;
	UPG2ControllerCareer* Career = GetCareer();
	// Shorter careers end with the last stage of their first chapter.
	const int32 Stage = FMath::Min(OfflineStage, Career->GetStageCount(0, true) - 1);
	Career->SetCurrentStage(0, Stage);
	Career->SetCurrentTierIndex(0);
	FCareerEventSettings Offline = Career->GetStageData(0, Stage, 0);
	Offline.EventType = ECareerEventType::CareerEventType_Offline;
	SetFightInfo(Offline);
}

void UPG2PanelMenuCarrierFight::SetupOpponentProfile()
{
	// A new one, so that nothing is left of who stood there before, such as his belts and his picture.
	UPG2PlayerProfile* Profile = NewObject<UPG2PlayerProfile>(GetGameInstance());
	GetGameInstance()->SetOpponentProfile(Profile);
	if (!Fight.Opponents.IsEmpty())
		SetUpOpponentProfile(*Profile, Opponent, *GetGameInstance()->GetControllerOnlineSettings());
}

void UPG2PanelMenuCarrierFight::ShowEvent()
{
	CenterTextBox->SetText(GetEventName());
	VersusGroup->SetActive(GetMode().bNamedByBoxers);
	PlayerNameText->SetText(GetShownName(*GetPlayerFighter()));
	OpponentNameText->SetText(GetOpponentFighter() ? GetOpponentFighter()->GetName() : Opponent.DisplayName);
	PanelStatsP1->SetFighterInfo(*GetPlayerFighter(), GetPlayerFighter()->GetLevel());
	PanelStatsP1->NameText->SetText(GetShownName(*GetPlayerFighter()));
	PanelStatsP1->ShowAvatar(GetPlayerProfile());
	PanelStatsP1->ShowSpecialization(GetPlayerFighter()->GetSpecialization());
	if (GetOpponentFighter())
	{
		PanelStatsP2->SetFighterInfo(
			*GetOpponentFighter(), GetMode().bAgainstPlayer ? GetOpponentFighter()->GetLevel() : 0);
		PanelStatsP2->ShowFlag(Opponent.Country);
	}
	PlayerMove->ShowMoveOf(GetPlayerFighter());
	OpponentMove->ShowMoveOf(GetOpponentFighter());
	ShowOpponent();
	ShowStake();
	RefreshTiles();

	const int32 Cost = GetGameInstance()->GetControllerCondition()->GetFightConditionCost();
	ConditionText->SetText(FString::FromInt(Cost));
	ConditionGroup->SetActive(Cost > 0 && !IsOnlineFight());
	CenterBackground->ShowOnlineFrame(IsOnlineFight(), Cost);
	PanelStatsP1->OnlineFightsLine->SetActive(IsOnlineFight());
	PanelStatsP2->OnlineFightsLine->SetActive(IsOnlineFight());
}

FString UPG2PanelMenuCarrierFight::GetEventName() const
{
	const FFightMode& Mode = GetMode();
	if (Mode.bNamedByBoxers)
		return FString();
	if (GetCareer()->GetNewCareerManager()->IsRegularStageFight())
		return Fight.DisplayName;
	if (Mode.bNamedByFight)
		return Fight.DisplayName.Replace(TEXT("\\n"), TEXT("\n"));
	if (!Mode.TitleKey)
		return Opponent.DisplayName;
	return Mode.bPosterTitle ? MakePoster(GetText(Mode.TitleKey)) : GetText(Mode.TitleKey);
}

void UPG2PanelMenuCarrierFight::ShowStake()
{
	if (GetMode().bLesson)
		return CenterBackground->SetTutorialFight(Fight.TutorialNumber);
	if (ShowOwnPlace())
		return;
	if (Fight.EventType == ECareerEventType::CareerEventType_FriendsPVP)
		return CenterBackground->SetFriendsBeaten(*GetGameInstance()->GetFriendsController());

	const UPG2ControllerCareer* Career = GetCareer();
	const FCareerStageSettings& Stage =
		Career->GetStageInfo(Career->GetCurrentChapterIndex(), Career->GetCurrentStageIndex());
	const UPG2NewCareer& Manager = *Career->GetNewCareerManager();
	const bool bCompleted = Manager.IsRegularStageFight()
		&& Manager.GetStageTierProgress(
			   Career->GetCurrentChapterIndex(), Career->GetCurrentStageIndex(), Career->GetCurrentTierIndex())
			>= Fight.GetFightCount();
	const FString Name =
		(Stage.StageTag.IsEmpty() ? Fight.DisplayName : Stage.StageTag).Replace(TEXT("\\n"), TEXT(" "));
	CenterBackground->SetCareerEvent(Name, Fight, OpponentIndex, Career->GetStake(), bCompleted);
}

void UPG2PanelMenuCarrierFight::ShowOpponent()
{
	if (OpponentPicture)
		OpponentPicture->SetImageIndex(
			GetAssets()->GetImageId(UPG2CareerMenuStageOpponentTileWidget::GetPortrait(Opponent)));
	else
		SetupMenuBoxers();
}

void UPG2PanelMenuCarrierFight::SetupMenuBoxers()
{
	APG2BoxerMenu* Player = APG2BoxerMenu::GetInstance();
	if (!Player)
		return;
	Player->MoveToPreFightPlace();
	if (!IsValid(OpponentBoxer))
		OpponentBoxer = MakeOpponentBoxer();
	OpponentBoxer->SetProfile(GetOpponentFighter());
	OpponentBoxer->SetActorHiddenInGame(false);
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ChangeCamera(ECameraTarget::ECT_PlayerVsPlayer, true);
}

APG2BoxerMenu* UPG2PanelMenuCarrierFight::MakeOpponentBoxer() const
{
	// Between the two boxers; wide screens leave more room.
	const float Distance = GetHUD()->IsWideScreen() ? 234.0f : 176.0f;
	constexpr float Turn = 12.0f;
	const APG2BoxerMenu& Player = *APG2BoxerMenu::GetInstance();
	APG2BoxerMenu* Boxer = Player.GetWorld()->SpawnActor<APG2BoxerMenu>(APG2BoxerMenuOpponent::StaticClass(),
		Player.GetActorLocation() - FVector(0.0f, Distance, 0.0f), FRotator(0.0f, Turn, 0.0f));
	Boxer->Mesh->SetRelativeLocation(Player.Mesh->RelativeLocation);
	Boxer->PlayIdle();
	return Boxer;
}

void UPG2PanelMenuCarrierFight::ShowBlackBoxer(bool bShown)
{
	if (bShown && !IsValid(BlackBoxer) && APG2BoxerMenu::GetInstance())
	{
		BlackBoxer = MakeOpponentBoxer();
		BlackBoxer->CustomizationComponent->OnAppearanceLoaded.AddWeakLambda(
			BlackBoxer, [Boxer = BlackBoxer](bool, UPG2ContentLoaderPackage*) { PaintBlack(*Boxer); });
		// He could be anybody.
		BlackBoxer->SetProfile(GetPlayerFighter());
	}
	if (IsValid(BlackBoxer))
		BlackBoxer->SetActorHiddenInGame(!bShown);
}

void UPG2PanelMenuCarrierFight::ReleaseMenuBoxers()
{
	ShowBlackBoxer(false);
	if (IsValid(OpponentBoxer))
		OpponentBoxer->SetActorHiddenInGame(true);
	if (APG2BoxerMenu* Player = APG2BoxerMenu::GetInstance())
		Player->ResetToInitialTransform();
	if (APG2SceneManager* Scene = APG2SceneManager::Get())
		Scene->ChangeCamera(ECameraTarget::ECT_Main, false);
}

void UPG2PanelMenuCarrierFight::RefreshTiles()
{
	PanelStatsP1->SetStats(*GetPlayerFighter());
	if (GetOpponentFighter())
		PanelStatsP2->SetStats(*GetOpponentFighter(), GetMode().bAgainstPlayer || GetGameInstance()->IsOfflineMode());
	PanelStatsP1->bBaseStatsBoosted = IsBaseStatsBoostBought();
	PanelStatsP1->bShowBoostArrows = IsBaseStatsBoostOffered();
	const int32 Scale = UPG2FighterCreatorStatsManager::GetBarScale(*GetGameInstance());
	PanelStatsP1->UpdateBars(Scale);
	PanelStatsP2->UpdateBars(Scale);
	UPG2PanelMenuCarrierPlayerStats::Compare(*PanelStatsP1, *PanelStatsP2);
}

void UPG2PanelMenuCarrierFight::ShowLasers()
{
	constexpr float Seconds = 4.0f, Swing = 26.0f;
	for (int32 Index = 0; Index < Lasers.Num(); ++Index)
	{
		const float Side = Index == 0 ? 1.0f : -1.0f;
		Lasers[Index]->SetColor(GetMode().LaserColor);
		Owner->TweenManager->AddOrReplaceTween(Lasers[Index],
			Index == 0 ? TEXT("UpdateLaser01") : TEXT("UpdateLaser02"), &Lasers[Index]->Angle, -Swing * Side,
			Swing * Side,
			{.Duration = Seconds, .Method = InterpolationMethod_Smoothstep, .LoopMode = TweenLoopMode_Bounce});
	}
}
