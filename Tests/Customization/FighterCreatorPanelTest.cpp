#include "Animation/BonePose.h"
#include "Animation/SkeletalMesh.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Appearance/FaceSliders.h"
#include "Appearance/PG2CustomizationComponent.h"
#include "Appearance/PG2FighterCreatorStatsManager.h"
#include "Customization/PG2PanelChooseFighter.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonRhomboidCash.h"
#include "Controls/PG2ControlColorPicker.h"
#include "Controls/PG2ControlImage3d.h"
#include "Controls/PG2ControlSlider.h"
#include "Customization/PG2ControlFlags.h"
#include "Customization/PG2ControlSkinDescription.h"
#include "Customization/PG2FrameCustomization.h"
#include "Customization/PG2PanelFighterCreator.h"
#include "Customization/PG2PanelFighterCreatorBody.h"
#include "Customization/PG2PanelFighterCreatorFace.h"
#include "Customization/PG2PanelFighterCreatorNavigation.h"
#include "Customization/PG2PanelFighterCreatorPersonals.h"
#include "Customization/PG2PanelFighterCreatorSpecializationCategories.h"
#include "Customization/PG2PanelCustomization.h"
#include "Customization/PG2PanelCustomizationSkins.h"
#include "Customization/PG2PanelSurgeon.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2HUDNavigation.h"
#include "Items/PG2ControllerItems.h"
#include "Menu/PG2BoxerMenu.h"
#include "Menu/PG2SceneManager.h"
#include "MenuHUD/MenuFixture.h"
#include "Customization/PG2PopupChangeName.h"
#include "Popups/PG2PopupController.h"
#include "Profile/PG2PlayerProfile.h"
#include "Profile/PG2PlayerProfileManager.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Scene/SolidsFile.h"
#include "Shared/PG2Countries.h"
#include "Shared/PayingTap.h"
#include "Store/ItemTrade.h"
#include "Store/PG2StoreUtils.h"
#include "UI/Canvas/MaterialInstanceDynamic.h"
#include "UMG/Common/PG2Button.h"
#include "UMG/Common/PG2RhomboidButtonWidget.h"
#include "UMG/Common/PG2SimpleMessagePopupWidget.h"
#include "World/GameViewportClient.h"

namespace
{
template <typename T>
TArray<T*> Collect(const UTWHUDObject& Object)
{
	TArray<T*> Found;
	for (UTWHUDObject* Child : Object.Children)
	{
		if (T* Wanted = Cast<T>(Child))
			Found.Add(Wanted);
		Found.Append(Collect<T>(*Child));
	}
	return Found;
}

/** Several may have that name, but only one is shown. */
UTWHUDButton* FindButton(const UTWHUDObject& Panel, const TCHAR* Name)
{
	for (UTWHUDButton* Button : Collect<UTWHUDButton>(Panel))
	{
		if (Button->Name == Name && Button->bVisible)
			return Button;
	}
	return nullptr;
}

void Press(const UTWHUDObject& Panel, const TCHAR* Name)
{
	UTWHUDButton* Button = FindButton(Panel, Name);
	ASSERT_TRUE(Button);
	Button->OnReleased.Broadcast(Button);
}

class FighterCreator : public testing::Test
{
protected:
	FMenuFixture Game;
	UPG2HUDNavigation* Navigation = nullptr;
	UPG2PanelChooseFighter* Screen = nullptr;
	UPG2PanelFighterCreator* Creator = nullptr;
	UPG2FighterProfile* Fighter = nullptr;

	FighterCreator()
	{
		Game.Tick(0.5f, 0.1f);
		Game.GameInstance->InitControllers();
		Navigation = Game.GetHUD()->GetNavigation();
		Navigation->OpenPanel(TEXT("fighterCreator"));
		Screen = Navigation->FindPanel<UPG2PanelChooseFighter>();
		Creator = Screen->FighterCreatorPanel;
		Fighter = Game.GameInstance->GetPlayerProfile()->GetCurrentFighter();
	}

	UPG2PanelSurgeon* OpenSurgeon() const
	{
		Navigation->OpenPanel(TEXT("surgeon"));
		return Navigation->FindPanel<UPG2PanelSurgeon>();
	}
	UPG2PanelCustomization* OpenWardrobe(UPG2PanelCustomization::EGroup Group) const
	{
		Navigation->OpenPanel(TEXT("customization"));
		UPG2PanelCustomization* Wardrobe = Navigation->FindPanel<UPG2PanelCustomization>();
		Wardrobe->SetGroup(Group);
		return Wardrobe;
	}
};

TEST_F(FighterCreator, LeadsThroughTheStepsOfItsSettings)
{
	Screen->GoToFighterCreator();
	EXPECT_TRUE(Creator->BodyPanel->bVisible);
	UPG2PanelFighterCreatorNavigation* Buttons = Creator->NavigationPanel;
	EXPECT_FALSE(Buttons->WasVisited(3));
	// Origin and class share a tab.
	Buttons->OnNextPressed.Execute();
	EXPECT_TRUE(Creator->SpecializationPanel->bVisible && !Buttons->WasVisited(1));
	for (int32 Step = 2; Step < 5; ++Step)
		Buttons->OnNextPressed.Execute();
	EXPECT_TRUE(Creator->PersonalsPanel->bVisible && Buttons->WasVisited(3) && Buttons->FinishButton->bVisible);
	EXPECT_FALSE(Buttons->RandomButton->bVisible);
	Buttons->OnNextPressed.Execute();
	EXPECT_TRUE(Creator->PersonalsPanel->bVisible);
	for (int32 Step = 0; Step < 5; ++Step)
		Buttons->OnBackPressed.Execute();
	EXPECT_FALSE(Creator->bVisible);
}

TEST_F(FighterCreator, ADoubleTapLeavesNoStepOut)
{
	Screen->GoToFighterCreator();
	const FVector2D Place(100.0f, 100.0f);
	{
		const FPayingTap Tap(Place);
		Creator->NavigationPanel->OnNextPressed.Execute();
	}
	EXPECT_TRUE(FPayingTap(Place).IsRepeated());
}

/** The one that makes a boxer by chance crosses its place as they slide in. */
TEST_F(FighterCreator, WhoTapsEarlyWhereHeMakesHisBoxerGetsNoOther)
{
	const UTWHUDButton* Random = Screen->GetRandomFighterBtn;
	const UTWHUDButton* Own = Screen->GoToFighterCreatorBtn;
	const auto FindAt = [this](const UTWHUDButton* Button)
	{ return Screen->FindTouchTarget(Button->Layout.Position + Button->GetSize() * 0.5f); };
	for (int32 Frame = 0; Frame < 30; ++Frame)
	{
		EXPECT_NE(FindAt(Own), Random);
		Game.Tick(0.05f, 0.05f);
	}
	EXPECT_EQ(FindAt(Random), Random);
	EXPECT_EQ(FindAt(Own), Own);
}

/** Turned away, he would stand behind the tiles once the camera is near. */
TEST_F(FighterCreator, TheBoxerFacesThePlayerAgainOnEachStep)
{
	APG2SceneManager* Scene = APG2SceneManager::Get();
	const APG2BoxerMenu* Boxer = APG2BoxerMenu::GetInstance();
	const FTransform Usual = Boxer->GetActorTransform();
	const auto FacesHimAgainAfter = [&](auto Do)
	{
		Game.Tick(2.0f, 0.1f);
		Scene->OnMenuDrag(0.5f, 0.0f);
		Scene->OnMenuDrag(0.0f, 0.0f);
		EXPECT_GT(FMath::Abs(Boxer->GetActorRotation().Yaw - Usual.Rotator().Yaw), 60.0f);
		Do();
		EXPECT_NEAR(Boxer->GetActorRotation().Yaw, Usual.Rotator().Yaw, 0.1f);
		EXPECT_LT(FVector::Dist(Boxer->GetActorLocation(), Usual.GetLocation()), 0.1f);
	};
	FacesHimAgainAfter([&] { Screen->GoToFighterCreator(); });
	for (int32 Step = 1; Step < 5; ++Step)
		FacesHimAgainAfter([&] { Creator->NavigationPanel->OnNextPressed.Execute(); });
	UPG2PanelSurgeon* Surgeon = OpenSurgeon();
	for (int32 Tab = 1; Tab < 4; ++Tab)
		FacesHimAgainAfter([&] { Surgeon->SelectTab(Tab); });
}

TEST_F(FighterCreator, OriginBringsItsLooksAndClass)
{
	Screen->GoToFighterCreator();
	Creator->BodyPanel->SelectSkinType(2);
	EXPECT_EQ(Fighter->GetRace(), EFighterRace::EFR_Black);
	EXPECT_EQ(Fighter->GetSpecialization(), EFighterSpecialization::EFS_Powerhouse);
	EXPECT_EQ(Fighter->GetSkinTone(), 127);
	const ECustomizableAppearanceType Hair = ECustomizableAppearanceType::ECAT_Hair;
	const FString Usual = Fighter->GetEquippedItemUID(Hair);
	Creator->BodyPanel->SelectSkinType(1);
	EXPECT_NE(Fighter->GetEquippedItemUID(Hair), Usual);
	Creator->BodyPanel->SelectSkinType(2);
	// An unknown one changes nothing.
	APG2SceneManager::Get()->SetRace(7);
	EXPECT_EQ(Fighter->GetRace(), EFighterRace::EFR_Black);

	Creator->SpecializationPanel->SelectClass(3, true);
	const int32 Speed = Fighter->GetStat(EFighterStat::EFS_Speed);
	EXPECT_GT(Speed, Fighter->GetStat(EFighterStat::EFS_Strength));
}

/** Who doesn't like the boxer that he was given goes back and begins with the usual one. */
TEST_F(FighterCreator, RandomBoxerIsLeftBehind)
{
	const EFighterRace Usual = Fighter->GetRace();
	Screen->GetRandomFighter();
	Creator->BodyPanel->SelectSkinType(2);
	Fighter->SetMorph(static_cast<uint8>(EMorphType::EMT_Morph_LEGS), 3);
	Fighter->SetEquippedItem(ECustomizableAppearanceType::ECAT_Beard, TEXT("beard_1"));
	for (int32 Step = 0; Step < 5; ++Step)
		Creator->NavigationPanel->OnBackPressed.Execute();
	EXPECT_FALSE(Creator->bVisible);
	EXPECT_EQ(Fighter->GetRace(), Usual);
	EXPECT_NE(Fighter->Appearance.Morphs[static_cast<int32>(EMorphType::EMT_Morph_LEGS)], 3);
	EXPECT_TEXT(Fighter->GetEquippedItemUID(ECustomizableAppearanceType::ECAT_Beard), "");
}

TEST_F(FighterCreator, MusclesStayWhenTheSkinOfAnotherOriginArrives)
{
	Screen->GoToFighterCreator();
	Creator->BodyPanel->SelectSkinType(2);
	APG2BoxerMenu::GetInstance()->CustomizationComponent->SetBodyBlend(0.7f);
	const UMaterialInterface* Before = APG2BoxerMenu::GetInstance()->Mesh->GetMaterial(0);
	Game.Tick(2.0f, 0.1f);
	const UMaterialInterface* Skin = APG2BoxerMenu::GetInstance()->Mesh->GetMaterial(0);
	ASSERT_NE(Skin, Before);
	float Blend = 0.0f;
	Skin->GetScalarParameterValue(TEXT("Normal_Blending"), Blend);
	EXPECT_NEAR(Blend, 0.7f, 0.01f);
}

TEST_F(FighterCreator, HasTheSkinOfTheOriginThatWasChosenLast)
{
	Screen->GoToFighterCreator();
	for (const int32 Origin : {2, 3, 2})
		Creator->BodyPanel->SelectSkinType(Origin);
	Game.Tick(2.0f, 0.1f);
	const auto* Skin = Cast<UMaterialInstanceDynamic>(APG2BoxerMenu::GetInstance()->Mesh->GetMaterial(0));
	ASSERT_TRUE(Skin);
	EXPECT_TEXT(Skin->Parent->GetName(), "M_SkinAFRICANTattoo_00_Inst");
}

TEST_F(FighterCreator, RandomIsForTheWholeFace)
{
	Screen->GoToFighterCreator();
	Creator->ShowSectionGroup(2);
	const UPG2ControlButtonRhomboid* Random = Creator->NavigationPanel->RandomButton;
	ASSERT_TRUE(Creator->FacePanel->bVisible && Random->bVisible);
	Fighter->SetEquippedItem(ECustomizableAppearanceType::ECAT_Hair, TEXT("hair_1"));
	Creator->FacePanel->OpenColorPicker(ECustomizableAppearanceType::ECAT_Hair);
	EXPECT_FALSE(Random->bVisible);
	Creator->NavigationPanel->OnBackPressed.Execute();
	EXPECT_TRUE(Random->bVisible);
}

/** Both ends of each slider look different on the body that the player sees. */
TEST_F(FighterCreator, EverySliderMovesTheFace)
{
	Screen->GoToFighterCreator();
	const USkeletalMeshComponent* Body = APG2BoxerMenu::GetInstance()->Mesh;
	ASSERT_TRUE(Body->SkeletalMesh);
	const FBonePose Rest(*Body->SkeletalMesh);
	TMap<FName, FVector> Places;
	for (const FMeshBone& Bone : Body->SkeletalMesh->GetBones())
		Places.Add(Bone.Name, Rest.GetMeshTransform(Bone.Name).GetLocation());
	const FSceneMeshRef Mesh = FSolidsFile::Find(TEXT("body"), Body->SkeletalMesh->GetName(), Places);
	ASSERT_TRUE(Mesh);

	const auto GetShape = [&](EFighterCreatorAttribute Slider, float Value)
	{
		APG2SceneManager::Get()->SetFaceAttributeMorph(Slider, Value);
		TArray<float> Shape;
		for (const FSceneMorph& Morph : Mesh->Morphs)
			Shape.Add(Morph.Vertices.IsEmpty() ? 0.0f : Body->GetMorphTarget(Morph.Name));
		return Shape;
	};
	for (int32 Category = 0; Category < FaceSliders::CategoryCount; ++Category)
	{
		for (const EFighterCreatorAttribute Slider : FaceSliders::GetSliders(Category))
			EXPECT_FALSE(GetShape(Slider, 0.0f) == GetShape(Slider, 1.0f)) << static_cast<int32>(Slider);
	}
}

TEST_F(FighterCreator, FreeSurgeryIsKept)
{
	UPG2ControllerOnlineSettings* Free = NewObject<UPG2ControllerOnlineSettings>();
	Free->GetStore().SetSectionFromText(
		TEXT("AllResources"), TEXT(R"({"SurgeonConfigCount": 1, "SurgeonConfig_00": "Surgeon"})"));
	Free->GetStore().SetSectionFromText(
		TEXT("Surgeon"), TEXT(R"({"ChangeRacePrice": "0", "ChangeBodyPrice": "0", "ChangeFacePrice": "0"})"));
	Game.GameInstance->GetFighterCreatorStatsManager()->LoadSurgeonConfig(*Free);
	UPG2PanelSurgeon* Surgeon = OpenSurgeon();
	EXPECT_FALSE(Surgeon->IsChanged());
	Fighter->Appearance.SetEyesColor(4);
	EXPECT_TRUE(Surgeon->IsChanged());
	Surgeon->Pay();
	// What isn't paid for is undone.
	Surgeon->Reset();
	EXPECT_EQ(Fighter->GetEyesColorIndex(), 4);
}

TEST_F(FighterCreator, TheSurgeonAsksBeforeHeTakesABoughtBoxerOff)
{
	constexpr ECustomizableAppearanceType Body = ECustomizableAppearanceType::ECAT_Body;
	UPG2PanelSurgeon* Surgeon = Navigation->FindPanel<UPG2PanelSurgeon>();
	const auto Ask = [&]
	{
		Navigation->OpenPanel(TEXT("surgeon"));
		IPG2PopupInterface* Question = Game.GetHUD()->GetPopupController()->GetTopPopup();
		return Question ? Cast<UPG2SimpleMessagePopupWidget>(Question->GetPopupObject()) : nullptr;
	};
	Game.GameInstance->GetPlayerProfile()->AddGems(1000);
	Fighter->EquipItem(Body, TEXT("body_24"));
	Ask()->ButtonLeftRef->ButtonRef->SimulateClick();
	EXPECT_FALSE(Surgeon->bVisible);
	EXPECT_TEXT(Fighter->GetEquippedItemUID(Body), TEXT("body_24"));

	Ask()->ButtonRightRef->ButtonRef->SimulateClick();
	EXPECT_TRUE(Surgeon->bVisible);
	Fighter->Appearance.SetEyesColor(4);
	Surgeon->Pay();
	EXPECT_EQ(Fighter->GetEyesColorIndex(), 4);
	EXPECT_TEXT(Fighter->GetEquippedItemUID(Body), TEXT(""));
	EXPECT_FALSE(Ask());
}

TEST_F(FighterCreator, NobodyPaysForHalfOfTheSurgeonsWork)
{
	UPG2PlayerProfile* Player = Game.GameInstance->GetPlayerProfile();
	UPG2PanelSurgeon* Surgeon = OpenSurgeon();
	Fighter->Appearance.SkinTone ^= 1;
	Fighter->Appearance.SetEyesColor(4);
	const FSurgeonBill Bill = Surgeon->GetBill();
	ASSERT_TRUE(Bill.Race > 0 && Bill.Face > 0);
	Player->AddGems(Bill.GetTotal() - 1 - Player->GetGems());
	Surgeon->Pay();
	EXPECT_EQ(Player->GetGems(), Bill.GetTotal() - 1);
	Player->AddGems(1);
	Surgeon->Pay();
	EXPECT_EQ(Player->GetGems(), 0);
	EXPECT_EQ(Fighter->GetEyesColorIndex(), 4);
}

TEST_F(FighterCreator, TheSurgeonTakesNothingForTheColourThatHairHasAnyway)
{
	constexpr ECustomizableAppearanceType Hair = ECustomizableAppearanceType::ECAT_Hair;
	const FString Worn = TEXT("hair_2");
	Fighter->EquipItem(Hair, Worn);
	const UPG2PanelSurgeon* Surgeon = OpenSurgeon();
	const FColor Natural = Fighter->GetItemColors(Hair, Worn).Primary;
	Fighter->SetItemPrimaryColor(Hair, Worn, FColor(200, 30, 30));
	EXPECT_GT(Surgeon->GetBill().Face, 0);
	Fighter->SetItemPrimaryColor(Hair, Worn, Natural);
	EXPECT_EQ(Surgeon->GetBill().Face, 0);
	EXPECT_FALSE(Surgeon->IsChanged());
}

TEST_F(FighterCreator, WhoFetchesDiamondsForTheSurgeonFindsHisWishesAgain)
{
	const uint8 Before = Fighter->GetEyesColorIndex();
	OpenSurgeon();
	Fighter->Appearance.SetEyesColor(Before + 1);
	Navigation->OpenPanel(TEXT("shopAndInventory"));
	EXPECT_EQ(Fighter->GetEyesColorIndex(), Before);
	EXPECT_TRUE(OpenSurgeon()->IsChanged());
	EXPECT_EQ(Fighter->GetEyesColorIndex(), Before + 1);
	// Who leaves by himself has changed his mind.
	OpenSurgeon()->HandleBack();
	EXPECT_FALSE(OpenSurgeon()->IsChanged());
}

TEST_F(FighterCreator, WhatIsChosenOnTheWayToTheSurgeonStays)
{
	constexpr ECustomizableAppearanceType Hair = ECustomizableAppearanceType::ECAT_Hair;
	const FString Old = TEXT("hair_2"), New = TEXT("hair_4"), Move = TEXT("SpecialMove_02");
	Fighter->EquipItem(Hair, Old);
	Fighter->SetItemPrimaryColor(Hair, Old, FColor(200, 30, 30));
	OpenSurgeon();
	Fighter->Appearance.SetEyesColor(Fighter->GetEyesColorIndex() + 1);
	Navigation->OpenPanel(TEXT("shopAndInventory"));
	Fighter->EquipItem(Hair, New);
	Fighter->AddSpecialMove(Move);
	Fighter->EquipSpecialMove(Move);
	const FColor Bought = Fighter->GetItemColors(Hair, New).Primary;
	OpenSurgeon();
	EXPECT_TEXT(Fighter->GetEquippedItemUID(Hair), *New);
	EXPECT_EQ(Fighter->GetItemColors(Hair, New).Primary, Bought) << "He would pay for a colour that he didn't choose.";
	EXPECT_TEXT(Fighter->Appearance.EquippedSpecialItem, *Move);
}

TEST_F(FighterCreator, ColoursThatArePaidForOnTheWayToTheSurgeonStay)
{
	constexpr ECustomizableAppearanceType Hair = ECustomizableAppearanceType::ECAT_Hair;
	const FString Haircut = TEXT("hair_2");
	constexpr FColor Paid(20, 200, 30);
	Fighter->EquipItem(Hair, Haircut);
	Fighter->SetItemPrimaryColor(Hair, Haircut, FColor(200, 30, 30));
	OpenSurgeon();
	Fighter->Appearance.SetEyesColor(Fighter->GetEyesColorIndex() + 1);
	Navigation->OpenPanel(TEXT("customization"));
	Fighter->SetItemPrimaryColor(Hair, Haircut, Paid);
	const UPG2PanelSurgeon* Surgeon = OpenSurgeon();
	EXPECT_EQ(Fighter->GetItemColors(Hair, Haircut).Primary, Paid);
	EXPECT_TRUE(Surgeon->IsChanged()) << "He still wants other eyes.";
}

TEST_F(FighterCreator, WhatIsPutOnAtTheSurgeonsStaysOn)
{
	constexpr ECustomizableAppearanceType Body = ECustomizableAppearanceType::ECAT_Body;
	OpenSurgeon();
	// Clubs and passes are sold over every menu.
	ItemTrade::Give(*Game.GetHUD()->GetPlayerProfileManager(), *UPG2ControllerItems::Get()->FindItem(TEXT("body_24")),
		{.bPaid = true});
	EXPECT_TEXT(Fighter->GetEquippedItemUID(Body), TEXT("body_24"));
	Navigation->OpenPanel(TEXT("mainHub"));
	EXPECT_TEXT(Fighter->GetEquippedItemUID(Body), TEXT("body_24"));
}

TEST_F(FighterCreator, ThePlayersBoxerIsSeenAgainWhereverTheOthersAreLeftFor)
{
	OpenWardrobe(UPG2PanelCustomization::Skins);
	EXPECT_TRUE(APG2BoxerMenu::GetInstance()->IsHidden());
	Navigation->OpenPanel(TEXT("newProfile"));
	EXPECT_FALSE(APG2BoxerMenu::GetInstance()->IsHidden());
}

TEST_F(FighterCreator, TheSlidersOfTheBuildFollowTheBoxer)
{
	Screen->GetRandomFighter();
	const TArray<UPG2ControlSlider*> Sliders = Collect<UPG2ControlSlider>(*Creator->SpecializationPanel);
	ASSERT_EQ(Sliders.Num(), 2);
	Sliders[0]->SetValueX(1.0f);
	for (int32 Step = 0; Step < 5; ++Step)
		Creator->NavigationPanel->OnBackPressed.Execute();
	Screen->GoToFighterCreator();
	Creator->NavigationPanel->OnNextPressed.Execute();
	EXPECT_NEAR(Sliders[0]->GetValue().X, 0.5f, 0.01f);
}

TEST_F(FighterCreator, NobodyColoursHairThatHeDoesntSee)
{
	Fighter->EquipItem(ECustomizableAppearanceType::ECAT_Body, TEXT("body_24"));
	UPG2PanelCustomization* Wardrobe = OpenWardrobe(UPG2PanelCustomization::Clothes);
	const auto IsAsked = [&](int32 Section)
	{
		Wardrobe->SelectSection(Section);
		Press(*Wardrobe, TEXT("area_btn_color"));
		return Game.GetHUD()->CheckPopupVisible();
	};
	constexpr int32 Gloves = 1, Hair = 5;
	EXPECT_FALSE(IsAsked(Gloves));
	Wardrobe->SetGroup(UPG2PanelCustomization::Hair);
	EXPECT_TRUE(IsAsked(Hair));
}

TEST_F(FighterCreator, ATileShowsTheColourThatWasJustBought)
{
	Fighter->EquipItem(ECustomizableAppearanceType::ECAT_Gloves, TEXT("premium_set_gloves_9"));
	UPG2PanelCustomization* Wardrobe = OpenWardrobe(UPG2PanelCustomization::Clothes);
	constexpr int32 Gloves = 1;
	Wardrobe->SelectSection(Gloves);
	TArray<UPG2ControlImage3d*> Pictures;
	for (UPG2FrameCustomization* Tile : Collect<UPG2FrameCustomization>(*Wardrobe))
	{
		if (Tile->UpdateEquipped())
			Pictures.Append(Collect<UPG2ControlImage3d>(*Tile));
	}
	ASSERT_EQ(Pictures.Num(), 1);
	Game.Tick(2.0f, 0.1f);
	int32 Taken = 0;
	Pictures[0]->OnImageReady.AddLambda([&](bool bReady) { Taken += bReady; });
	Press(*Wardrobe, TEXT("area_btn_color"));
	const TArray<UPG2ControlColorPicker*> Wheels = Collect<UPG2ControlColorPicker>(*Wardrobe);
	ASSERT_FALSE(Wheels.IsEmpty());
	Wheels[0]->SetColor(FLinearColor(0.0f, 1.0f, 0.0f));
	Press(*Wardrobe, TEXT("area_btn_hire"));
	Game.Tick(2.0f, 0.1f);
	EXPECT_EQ(Taken, 1);
}

TEST_F(FighterCreator, ThereIsAWayBackFromEachPartOfTheFaceAtTheSurgeons)
{
	Fighter->EquipItem(ECustomizableAppearanceType::ECAT_Hair, TEXT("hair_1"));
	UPG2PanelSurgeon* Surgeon = OpenSurgeon();
	constexpr int32 Origin = 0, Face = 2;
	const TArray<UPG2PanelFighterCreatorFace*> Faces = Collect<UPG2PanelFighterCreatorFace>(*Surgeon);
	UTWHUDButton* const Exit = FindButton(*Surgeon, TEXT("btn_exit"));
	const auto OpenHairColors = [&]
	{
		Surgeon->SelectTab(Face);
		Faces[0]->OpenColorPicker(ECustomizableAppearanceType::ECAT_Hair);
		EXPECT_FALSE(FindButton(*Surgeon, TEXT("btn_random")));
		return FindButton(*Surgeon, TEXT("btn_exit"));
	};
	UTWHUDButton* const Back = OpenHairColors();
	EXPECT_NE(Back, Exit);
	Back->OnReleased.Broadcast(Back);
	EXPECT_TRUE(Surgeon->bVisible);
	EXPECT_EQ(FindButton(*Surgeon, TEXT("btn_exit")), Exit);
	// Another page ends it, too.
	OpenHairColors();
	Surgeon->SelectTab(Origin);
	EXPECT_TRUE(FindButton(*Surgeon, TEXT("btn_random")));
	Exit->OnReleased.Broadcast(Exit);
	EXPECT_FALSE(Surgeon->bVisible);
}

TEST_F(FighterCreator, EyesTakeTheSameColourAgainAfterAReset)
{
	UPG2PanelSurgeon* Surgeon = OpenSurgeon();
	for (int32 Time = 0; Time < 2; ++Time)
	{
		Press(*Surgeon, TEXT("area_eye_big_5"));
		EXPECT_EQ(Fighter->GetEyesColorIndex(), 4);
		Surgeon->Reset();
		EXPECT_NE(Fighter->GetEyesColorIndex(), 4);
	}
}

TEST_F(FighterCreator, TheSurgeonsOriginsHaveTheHairThatWasJustDyed)
{
	constexpr ECustomizableAppearanceType Hair = ECustomizableAppearanceType::ECAT_Hair;
	Fighter->EquipItem(Hair, TEXT("hair_2"));
	const auto CountNewPictures = [&]
	{
		const TArray<UPG2ControlImage3d*> Origins = Collect<UPG2ControlImage3d>(*OpenSurgeon());
		int32 Taken = 0;
		for (UPG2ControlImage3d* Origin : Origins)
			Origin->OnImageReady.AddLambda([&Taken](bool bReady) { Taken += bReady; });
		Game.Tick(4.0f, 0.1f);
		for (UPG2ControlImage3d* Origin : Origins)
			Origin->OnImageReady.Clear();
		Navigation->OpenPanel(TEXT("customization"));
		return Taken;
	};
	CountNewPictures();
	const int32 WithoutChange = CountNewPictures();
	Fighter->SetItemPrimaryColor(Hair, TEXT("hair_2"), FColor(200, 30, 30));
	EXPECT_EQ(CountNewPictures(), WithoutChange + 4);
}

TEST_F(FighterCreator, BoxersForSaleStandInARing)
{
	UPG2PanelCustomization* Wardrobe = OpenWardrobe(UPG2PanelCustomization::Skins);
	const TArray<UPG2PanelCustomizationSkins*> Found = Collect<UPG2PanelCustomizationSkins>(*Wardrobe);
	ASSERT_EQ(Found.Num(), 1);
	const auto MoveTo = [&](int32 Steps)
	{
		Found[0]->Move(Steps);
		Game.Tick(2.0f, 0.05f);
		return Found[0]->GetCentredCard()->GetSkin();
	};
	Game.Tick(2.0f, 0.05f);
	const FCustomizable* First = MoveTo(-1);
	// His own boxer is the last one.
	EXPECT_TRUE(First && !MoveTo(-1));
	EXPECT_EQ(MoveTo(1), First);
}

TEST_F(FighterCreator, TurnsThePagesOfTheFlagsInARound)
{
	Screen->GoToFighterCreator();
	const TArray<UPG2ControlFlags*> Found = Collect<UPG2ControlFlags>(*Creator->PersonalsPanel);
	ASSERT_EQ(Found.Num(), 1);
	UPG2ControlFlags& Flags = *Found[0];
	const auto CountShown = [&Flags]
	{
		int32 Count = 0;
		for (const FPG2Country& Country : PG2Countries)
			Count += Flags.FindButton(Country.Code) != nullptr;
		return Count;
	};
	Flags.SelectFlag(Flags.FindButton(TEXT("CN")));
	EXPECT_EQ(CountShown(), 20);
	Flags.TurnPage(-1);
	EXPECT_EQ(CountShown(), 8);
	EXPECT_TRUE(Flags.FindButton(TEXT("PL")) && !Flags.FindButton(TEXT("CN")));
	EXPECT_TEXT(Flags.GetSelectedCode(), "CN");
	Flags.TurnPage(1);
	EXPECT_TRUE(Flags.FindButton(TEXT("CN")));

	// A thumb that rolls on an arrow hasn't swiped over the flags.
	const UTWHUDButton* Arrow = FindButton(Flags, TEXT("area_arrow_touch_2"));
	ASSERT_TRUE(Arrow);
	EXPECT_EQ(Flags.FindTouchTarget(Arrow->GetPosition() + Arrow->GetSize() * 0.5f), Arrow);
}

TEST_F(FighterCreator, WhatIsOnSaleCostsWhatItsButtonSays)
{
	Game.Tick(1.0f, 0.1f);
	UPG2PlayerProfile& Player = *Game.GameInstance->GetPlayerProfile();
	for (const ECurrencyType Money : {ECurrencyType::ECT_Coins, ECurrencyType::ECT_Gems})
		Player.Add(Money, 1000000);
	UPG2PanelCustomization* Panel = OpenWardrobe(UPG2PanelCustomization::Clothes);
	const TArray<UPG2FrameCustomization*> Tiles = Collect<UPG2FrameCustomization>(*Panel);
	EXPECT_GT(Tiles.Num(), 0);
	for (const UPG2FrameCustomization* Tile : Tiles)
	{
		const TArray<UPG2ControlButtonRhomboidCash*> Buttons = Collect<UPG2ControlButtonRhomboidCash>(*Tile);
		const FCustomizable::FPrice Price = Tile->GetPrice();
		EXPECT_FALSE(Buttons.ContainsByPredicate(
			[&Price](const auto* Button) { return Button->bVisible && Button->GetPrice() != Price.Amount; }));
		EXPECT_LT(Price.Amount, Tile->GetItem().GetPriceAtLevel(0).Amount);
		UPG2PlayerProfileManager& Purse = *Game.GetHUD()->GetPlayerProfileManager();
		const int32 Before = Purse.GetCurrencyAmount(Price.Currency);
		EXPECT_TRUE(Tile->Buy(Purse));
		EXPECT_EQ(Purse.GetCurrencyAmount(Price.Currency), Before - Price.Amount);
	}
}

TEST_F(FighterCreator, KeepsTheBoxerBeforeThePlayerHasSaidThanks)
{
	const UPG2PlayerProfile* Player = Game.GameInstance->GetPlayerProfile();
	Screen->GoToFighterCreator();
	Creator->HandleFinish();
	EXPECT_FALSE(Player->IsCreated());
	auto* Name = Cast<UPG2PopupChangeName>(Game.GetHUD()->GetPopupController()->GetTopPopup()->GetPopupObject());
	ASSERT_TRUE(Name);
	Name->Accept();
	EXPECT_GT(Player->GetCoins(), 0);
	EXPECT_TRUE(Player->IsCreated());
}

TEST_F(FighterCreator, AQuestionAboveTheNameIsNotAnsweredByTyping)
{
	Screen->GoToFighterCreator();
	Creator->HandleFinish();
	const auto PressEnter = [this]
	{
		GEngine->GameViewport->InputKey(EKeys::Enter, IE_Pressed);
		Game.Tick(0.1f);
	};
	UPG2SimpleMessagePopupWidget* Question = Game.GetHUD()->ShowMessagePopup(true, {{SMK_Message, TEXT("Which?")}});
	PressEnter();
	EXPECT_FALSE(Game.GameInstance->GetPlayerProfile()->IsCreated());
	Question->Dismiss();
	PressEnter();
	EXPECT_TRUE(Game.GameInstance->GetPlayerProfile()->IsCreated());
}

TEST_F(FighterCreator, BeginsAnewWithTheProfileOfAnotherDevice)
{
	Screen->GoToFighterCreator();
	Creator->ShowNamePopup();
	Cast<UPG2PopupChangeName>(Game.GetHUD()->GetPopupController()->GetTopPopup()->GetPopupObject())->Accept();
	Creator->ShowNamePopup();
	Game.GameInstance->TellProfileReplaced();
	EXPECT_FALSE(Game.GetHUD()->CheckPopupVisible());
	EXPECT_FALSE(Creator->bVisible);
	Screen->GoToFighterCreator();
	Creator->HandleFinish();
	EXPECT_FALSE(Game.GameInstance->GetPlayerProfile()->IsCreated()) << "This boxer has no name yet.";
}

TEST_F(FighterCreator, PaysOnceAlsoWhoHasCoins)
{
	constexpr int32 ForSigningIn = 10;
	UPG2PlayerProfile* Player = Game.GameInstance->GetPlayerProfile();
	Player->AddCoins(ForSigningIn);
	Creator->PersonalsPanel->GrantStartingResources();
	const int32 Coins = Player->GetCoins(), Gems = Player->GetGems();
	EXPECT_EQ(Coins, ForSigningIn + Game.GameInstance->GetFighterCreatorStatsManager()->GetSettings().InitialCoins);
	++Player->GetMenuMarks().FighterCreatorVisits;
	Creator->PersonalsPanel->GrantStartingResources();
	EXPECT_EQ(Player->GetCoins(), Coins);
	EXPECT_EQ(Player->GetGems(), Gems);
}

/** He sees whom he makes, gets the same as everybody, and wears in the end what he has paid for. */
TEST_F(FighterCreator, WhoBuysABoxerBeforeStillGetsHisOwn)
{
	using enum ECustomizableAppearanceType;
	const FString FirstGloves = Fighter->GetEquippedItemUID(ECAT_Gloves);
	PG2StoreUtils::GrantReward(*Game.GetHUD()->GetPlayerProfileManager(), TEXT("Item body_24"), TEXT("Test"));
	ASSERT_NE(Fighter->GetEquippedItemUID(ECAT_Gloves), FirstGloves);
	Screen->GoToFighterCreator();
	EXPECT_TEXT(Fighter->GetEquippedItemUID(ECAT_Body), "");
	const FString FirstPants = Fighter->GetEquippedItemUID(ECAT_Pants);
	PG2StoreUtils::GrantReward(*Game.GetHUD()->GetPlayerProfileManager(), TEXT("Item body_33"), TEXT("Test"));
	EXPECT_TEXT(Fighter->GetEquippedItemUID(ECAT_Body), "") << "What arrives meanwhile waits, too.";
	Creator->HandleFinish();
	Cast<UPG2PopupChangeName>(Game.GetHUD()->GetPopupController()->GetTopPopup()->GetPopupObject())->Accept();
	EXPECT_TRUE(Fighter->HasItem(ECAT_Gloves, FirstGloves) && Fighter->HasItem(ECAT_Pants, FirstPants));
	EXPECT_TEXT(Fighter->GetEquippedItemUID(ECAT_Body), "body_33");
	EXPECT_NE(Fighter->GetEquippedItemUID(ECAT_Gloves), FirstGloves);
}
}
