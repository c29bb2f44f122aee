#include "Gym/PG2PanelSpecialMoveItems.h"

#include "Career/PG2ControllerCareer.h"
#include "Controls/PG2ControlStandardScrollbox.h"
#include "Controls/PG2ControlTutorialArrow.h"
#include "Controls/PG2ControlTutorialText.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"
#include "Gym/PG2ControlSpecialMoveItem.h"
#include "HUD/PG2HUDAssets.h"
#include "Items/PG2ControllerItems.h"
#include "Marketing/PG2ControllerAnalyticsHelper.h"
#include "MenuHUD/PG2HUD.h"
#include "Profile/PG2PlayerProfile.h"
#include "Shared/GameText.h"
#include "Training/PG2ControllerMenuTutorial.h"

void UPG2PanelSpecialMoveItems::Build()
{
	GetAssets()->AppendLayoutControlSpecialMoveItem(LayoutsArray);
	const UPG2ControllerItems* Catalogue = GetGameInstance()->GetControllerItems();
	if (!Catalogue)
		return;
	MoveUIDs = Catalogue->GetSpecialMoveList();
	UPG2ControlStandardScrollbox* Box = UPG2ControlStandardScrollbox::Create(this, TEXT("area_tiles"));
	Box->ScaleWidthByHUDFactor();
	for (const FString& Move : MoveUIDs)
	{
		UPG2ControlSpecialMoveItem* Item = UPG2ControlSpecialMoveItem::Create(Box->ScrollArea, Move);
		Item->OnChanged.AddUObject(this, &UPG2PanelSpecialMoveItems::Refresh);
		Item->OnChanged.AddUObject(this, &UPG2PanelSpecialMoveItems::EndLesson);
		Items.Add(Item);
	}
	Box->ScrollArea->SetSize({Box->GetSize().X, PlaceItems()});
	TutorialArrow = UPG2ControlTutorialArrow::Create(this);
	// It points at what is moved away.
	Box->OnScrolled.AddWeakLambda(this, [this](UTWHUDScrollbox*, float, float) { TutorialArrow->SetActive(false); });
	TutorialText = UPG2ControlTutorialText::Create(this);
}

float UPG2PanelSpecialMoveItems::PlaceItems()
{
	const UPG2FighterProfile& Fighter = *GetPlayerProfile()->GetCurrentFighter();
	const float Gap = UTWHUDAssets::FindLayout(LayoutsArray, TEXT("area_distanceBetweenBlocks")).Size.Y;
	float Top = 0.0f;
	for (const bool bKnown : {true, false})
	{
		for (int32 Index = 0; Index < Items.Num(); ++Index)
		{
			if (Fighter.HasSpecialMove(MoveUIDs[Index]) != bKnown)
				continue;
			Items[Index]->SetPosition({0.0f, Top});
			Top += Items[Index]->GetSize().Y + Gap;
		}
	}
	return Top;
}

void UPG2PanelSpecialMoveItems::OnShow()
{
	OnProfileChanged();
	ShowLesson();
}

void UPG2PanelSpecialMoveItems::OnProfileChanged()
{
	PlaceItems();
	Refresh();
}

void UPG2PanelSpecialMoveItems::ShowLesson()
{
	const UPG2ControllerMenuTutorial* Lessons = GetGameInstance()->GetMenuTutorialController();
	const UPG2FighterProfile& Fighter = *GetPlayerProfile()->GetCurrentFighter();
	const int32 Known =
		MoveUIDs.IndexOfByPredicate([&Fighter](const FString& Move) { return Fighter.HasSpecialMove(Move); });
	if (Known == INDEX_NONE || !Lessons || !Lessons->SpecialMovesSegment
		|| GetPlayerProfile()->GetServerValue(EPlayerStep::SpecialMovesLesson) != 0)
		return;
	GetPlayerProfile()->SetServerValue(EPlayerStep::SpecialMovesLesson, 1);
	TutorialArrow->PointAt(Items[Known]->GetNextButton(), ETutorialArrowSide::Left);
	TutorialText->ShowAt(GetText(TEXT("TRAINING"), TEXT("SPECIAL_MOVES_LESSON")), {0.24f, 0.74f}, {0.16f, 0.3f});
	TutorialText->SetTapHintVisible(false);
}

void UPG2PanelSpecialMoveItems::EndLesson()
{
	if (!TutorialText)
		return;
	TutorialArrow->SetActive(false);
	TutorialText->SetActive(false);
}

void UPG2PanelSpecialMoveItems::Refresh()
{
	TArray<FString> Locked;
	TMap<FString, int32> Stages;
	if (const UPG2ControllerCareer* Career = GetGameInstance()->GetControllerCareer())
		Career->CollectSpecialMoveStages(Locked, Stages);
	for (int32 Index = 0; Index < Items.Num(); ++Index)
		Items[Index]->Refresh(Locked.Contains(MoveUIDs[Index]) ? Stages.FindRef(MoveUIDs[Index]) : 0);

	const UPG2FighterProfile& Fighter = *GetPlayerProfile()->GetCurrentFighter();
	int32 Unleveled = 0;
	for (const FString& Move : MoveUIDs)
		Unleveled += Fighter.GetSpecialMoveLevel(Move, true) == 1;
	GetGameInstance()->GetControllerAnalyticsHelper()->SetUnleveledSpecialMoves(Unleveled);
	OnTrained.Broadcast();
}

bool UPG2PanelSpecialMoveItems::HasTrainableSpecialMove() const
{
	return Items.ContainsByPredicate([](const UPG2ControlSpecialMoveItem* Item) { return Item->CanTrain(); });
}
