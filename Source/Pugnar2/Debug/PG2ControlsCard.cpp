#include "Debug/PG2ControlsCard.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2Border.h"
#include "Controls/PG2ControlAvatars.h"
#include "Controls/PG2ControlImageContent.h"
#include "Controls/PG2ControlTinyMessageFrame.h"
#include "Controls/PG2PanelFireworks.h"
#include "Controls/PG2PanelParticles.h"
#include "Controls/PG2ControlColorPicker.h"
#include "Controls/PG2ControlNavigationBar.h"
#include "Controls/PG2ControlOnlineFightRank.h"
#include "Controls/PG2ControlParticleEmitter.h"
#include "Controls/PG2ControlTutorialText.h"
#include "Controls/PG2ControlTutorialTextIngame.h"
#include "Controls/PG2SnowEffect.h"
#include "Controls/PG2ControlAnalogCounter.h"
#include "Controls/PG2ControlButtonArrow.h"
#include "Controls/PG2ControlButtonDiamond.h"
#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlButtonRhomboidCashWithSkewLeft.h"
#include "Controls/PG2ControlButtonToggle.h"
#include "Controls/PG2ControlFrame.h"
#include "Controls/PG2ControlFrameHeader.h"
#include "Controls/PG2ControlLevelBar.h"
#include "Controls/PG2ControlLoadingIndicator.h"
#include "Controls/PG2ControlPlayerAvatar.h"
#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlRhomboid.h"
#include "Controls/PG2ControlScrollDots.h"
#include "Controls/PG2ControlScrollboxDots.h"
#include "Controls/PG2ControlSlider.h"
#include "Controls/PG2ControlStandardScrollbox.h"
#include "Controls/PG2ControlTimer.h"
#include "Controls/PG2ControlVirtualStick.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWDraw.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTouch.h"
#include "Menu/PG2PanelTopBar.h"
#include "Profile/PG2CurrencyTypes.h"

void APG2ControlsCard::InitHUD()
{
	Super::InitHUD();
	UPG2HUDAssets* Assets = UPG2HUDAssets::Create(this);
	Images = Assets;
	Assets->RegisterMenuAtlases(TEXT("/Game/GUI/Atlases"), FString(), true, false);
	for (int32* Handle : {&Assets->FontHandle32, &Assets->FontHandle40, &Assets->FontHandle52, &Assets->FontHandle72})
		Assets->AddFont(*Handle, TEXT("/Game/GUI/Fonts"), Assets->DefaultFontName);
	const TPair<const TCHAR*, const TCHAR*> Icons[] = {{TEXT("coins"), TEXT("IT_soft_currency")},
		{TEXT("coin_store"), TEXT("IT_soft_currency")}, {TEXT("diamond_store"), TEXT("IT_hard_currency")},
		{TEXT("clock"), TEXT("IT_icon_clock")}, {TEXT("star"), TEXT("IT_career_star_gold")}};
	for (const auto& Icon : Icons)
		DrawHelper->TaggedText->RegisterImageTag(Icon.Key, Assets, Assets->GetImageId(Icon.Value), UIScale * 0.6f);

	Place(UPG2ControlRectangle::Create(RootObject, NAME_None, FLinearColor(0.13f, 0.17f, 0.25f)), 0, 0, 1, 1);
	AddShapes();
	AddButtons();
	AddShop();
	AddBars();
	AddTexts();
	AddLists();
	AddFightControls();
	AddEffects();
	AddPlayers();
}

UTWHUDObject* APG2ControlsCard::AddCell(const TCHAR* Title)
{
	constexpr int32 Columns = 4, Rows = 6;
	const FVector2D CellSize = RootObject->GetSize() / FVector2D(Columns, Rows);
	const FVector2D Place(static_cast<float>(CellCount % Columns), static_cast<float>(CellCount / Columns));
	++CellCount;

	const float TitleHeight = CellSize.Y * 0.18f;
	UTWHUDTextBox* Name = UTWHUDTextBox::Create(RootObject, NAME_None, Title,
		{.Font = ControlAssets::GetSmallFont(),
			.Alignment = TBA_Left | TBA_Middle,
			.Color = FLinearColor(0.6f, 0.7f, 0.8f)});
	Name->SetPosition(Place * CellSize + FVector2D(CellSize.X * 0.08f, 0.0f));
	Name->SetSize({CellSize.X, TitleHeight});

	UTWHUDObject* Cell = UTWHUDObject::Create(RootObject);
	Cell->SetPosition(Place * CellSize + FVector2D(CellSize.X * 0.08f, TitleHeight));
	Cell->SetSize({CellSize.X * 0.84f, CellSize.Y * 0.78f});
	return Cell;
}

FName APG2ControlsCard::AddArea(UTWHUDObject* Cell, const TCHAR* Name, float X, float Y, float Width, float Height)
{
	FLayoutData& Area = Cell->LayoutsArray.AddDefaulted_GetRef();
	Area.Name = Name;
	Area.Position = Cell->GetAbsolutePosition() + Cell->GetSize() * FVector2D(X, Y);
	Area.Size = Cell->GetSize() * FVector2D(Width, Height);
	return Area.Name;
}

template <typename T>
T* APG2ControlsCard::Place(T* Control, float X, float Y, float Width, float Height)
{
	const FVector2D Room = Control->Parent->GetSize();
	Control->SetPosition(Room * FVector2D(X, Y));
	Control->SetSize(Room * FVector2D(Width, Height));
	return Control;
}

void APG2ControlsCard::AddShapes()
{
	UTWHUDObject* Cell = AddCell(TEXT("Rectangles"));
	Place(UPG2ControlRectangle::Create(Cell, NAME_None, PaletteGold), 0, 0, 0.3f, 0.4f);
	Place(UPG2ControlRectangle::Create(Cell, NAME_None, PaletteGold), 0.35f, 0, 0.3f, 0.4f)
		->SetVerticalShade(PaletteGold, 0.2f);
	Place(UPG2ControlRectangle::Create(Cell, NAME_None, PaletteGold), 0.7f, 0, 0.3f, 0.4f)->OutlineThickness = 3;
	UPG2ControlRectangle* Both = Place(UPG2ControlRectangle::Create(Cell, NAME_None, PaletteBlue), 0, 0.5f, 0.3f, 0.4f);
	Both->SetHorizontalGradient(PaletteBlue, PaletteRed);
	Both->SetVerticalGradient(PaletteWhite, PaletteBlack);
	Place(UPG2ControlRectangle::Create(Cell, NAME_None, PaletteBlue), 0.35f, 0.5f, 0.65f, 0.4f)
		->SetHorizontalGradient(PaletteBlue, PaletteBlue.CopyWithNewOpacity(0));

	Cell = AddCell(TEXT("Rhomboids"));
	Place(UPG2ControlRhomboid::Create(Cell, NAME_None), 0.1f, 0, 0.8f, 0.25f);
	UPG2ControlRhomboid* Mirrored =
		Place(UPG2ControlRhomboid::Create(Cell, NAME_None, PaletteGold), 0.1f, 0.35f, 0.8f, 0.25f);
	Mirrored->bMirrorX = true;
	Mirrored->SetColors(false, PaletteGold);
	UPG2ControlRhomboid* Shadowed =
		Place(UPG2ControlRhomboid::Create(Cell, NAME_None, PaletteRed), 0.1f, 0.7f, 0.3f, 0.25f);
	Shadowed->GradientStyle = ERhomboidGradientStyle::Horizontal;
	Shadowed->ShadowOffset = {6, 6};
	Shadowed->SetShadow(true);

	Cell = AddCell(TEXT("Frames"));
	Place(UPG2ControlFrame::Create(Cell, NAME_None), 0, 0, 0.45f, 0.4f);
	Place(UPG2ControlFrame::Create(Cell, TEXT("Frame"), true), 0.55f, 0, 0.45f, 0.4f)
		->TouchArea->OnTouchBegan(FFocusHandle());
	for (int32 Type = 1; Type <= 3; ++Type)
	{
		const FString Name = FString::Printf(TEXT("Header %d"), Type);
		UPG2ControlFrameHeader::Create(
			Cell, AddArea(Cell, *Name, 0, 0.28f + 0.2f * static_cast<float>(Type), 1, 0.15f), Type, Name);
	}
}

void APG2ControlsCard::AddButtons()
{
	UTWHUDObject* Cell = AddCell(TEXT("Buttons"));
	Place(UPG2ControlButtonRhomboid::Create(Cell, TEXT("Play"), TEXT("PLAY")), 0.1f, 0, 0.8f, 0.25f);
	Place(UPG2ControlButtonRhomboid::Create(Cell, TEXT("Pressed"), TEXT("PRESSED")), 0.1f, 0.35f, 0.8f, 0.25f)
		->OnTouchBegan(FFocusHandle());
	Place(UPG2ControlButtonRhomboid::Create(Cell, TEXT("Disabled"), TEXT("DISABLED")), 0.1f, 0.7f, 0.8f, 0.25f)
		->Disable();

	Cell = AddCell(TEXT("Steps and switches"));
	for (int32 State = 0; State < 3; ++State)
		Place(UPG2ControlButtonArrow::Create(Cell, NAME_None, FString::Printf(TEXT("STEP %d"), 3 - State)),
			0.7f - 0.34f * static_cast<float>(State), 0, 0.22f, 0.25f)
			->SetArrowState(State);
	Place(UPG2ControlButtonToggle::Create(Cell, TEXT("Toggle"), TEXT("ON"), TEXT("OFF")), 0.1f, 0.4f, 0.8f, 0.2f);
	Place(UPG2ControlButtonToggle::Create(Cell, NAME_None, TEXT("LEFT"), TEXT("RIGHT")), 0.1f, 0.7f, 0.8f, 0.2f)
		->SetState(1);
}

void APG2ControlsCard::AddShop()
{
	UTWHUDObject* Cell = AddCell(TEXT("Buying"));
	Place(UPG2ControlButtonRhomboidCash::Create(Cell, TEXT("Buy"), TEXT("BUY"), TEXT("BOUGHT"), {0, 500},
			  {ECurrencyType::ECT_Coins, ECurrencyType::ECT_Gems}),
		0.05f, 0, 0.9f, 0.22f);
	Place(UPG2ControlButtonRhomboidCashWithSkewLeft::Create(
			  Cell, NAME_None, TEXT("BUY"), TEXT("USE"), 1200, ECurrencyType::ECT_Coins),
		0.05f, 0.26f, 0.9f, 0.22f);
	Place(UPG2ControlButtonRhomboidCashWithSkewLeft::Create(
			  Cell, NAME_None, TEXT("BUY"), TEXT("USE"), 1200, ECurrencyType::ECT_Coins),
		0.05f, 0.52f, 0.9f, 0.22f)
		->SetSelected(true);
	Place(UPG2ControlButtonDiamond::Create(Cell, TEXT("Diamond"), TEXT("DIAMOND")), 0.2f, 0.78f, 0.6f, 0.22f);
}

void APG2ControlsCard::AddBars()
{
	UTWHUDObject* Cell = AddCell(TEXT("Bars"));
	UPG2ControlFillBar* Bar = Place(UPG2ControlFillBar::Create(Cell, NAME_None, true), 0.1f, 0, 0.8f, 0.15f);
	Bar->SetFillValue(1, 0.4f);
	Bar->SetGain(0.2f);
	Bar = Place(UPG2ControlFillBar::Create(Cell, NAME_None), 0.1f, 0.22f, 0.8f, 0.15f);
	Bar->SetFillValue(1, 0.4f);
	Bar->SetGain(0.2f);
	Place(UPG2ControlFillBar::Create(Cell, NAME_None), 0.1f, 0.44f, 0.8f, 0.15f)->SetFillValue(1, 0.03f);
	Place(UPG2ControlLevelBar::Create(Cell, TEXT("LevelBar")), 0.1f, 0.66f, 0.8f, 0.25f)->SetFillValue(7, 2.6f, 2.0f);

	Cell = AddCell(TEXT("Sliders"));
	const int32 Knob = Images->GetImageId(TEXT("IT_joystick_btn"));
	UPG2ControlSlider* Slider =
		UPG2ControlSlider::Create(Cell, TEXT("Slider"), {.ThumbImageIndex = Knob, .InitialValue = {0.3f, 0}});
	Slider->Thumb->SetSize(FVector2D(Cell->GetSize().Y * 0.3f));
	Place(Slider, 0.1f, 0.05f, 0.8f, 0.25f);
	UPG2ControlSlider* Pad = UPG2ControlSlider::Create(Cell, TEXT("Pad"),
		{.BackgroundImageIndex = Images->GetImageId(TEXT("IT_joystick_ring")), .ThumbImageIndex = Knob});
	Pad->Thumb->SetSize(FVector2D(Cell->GetSize().Y * 0.15f));
	Place(Pad, 0.35f, 0.4f, 0.6f * Cell->GetSize().Y / Cell->GetSize().X, 0.6f);
	Pad->SetAxisModes(false, false, true);
	Pad->SetNormalizedPosition(1.0f, 0.2f);
}

void APG2ControlsCard::AddTexts()
{
	UTWHUDObject* Cell = AddCell(TEXT("Texts"));
	const auto AddText = [&](const TCHAR* Text, float Y, float Height, int32 Alignment, bool bWordWrap)
	{
		Place(UPG2ControlRectangle::Create(Cell, NAME_None, PaletteGrey4), 0, Y, 1, Height);
		Place(UTWHUDTextBox::Create(Cell, NAME_None, Text,
				  {.Font = ControlAssets::GetMenuFont(), .bWraps = bWordWrap, .Alignment = Alignment}),
			0, Y, 1, Height);
	};
	AddText(TEXT("You win <color=ffd700>500</color> <coins> today"), 0, 0.2f, TBA_Centered, false);
	AddText(TEXT("A longer text is broken into lines, and its letters become smaller until all of them fit"), 0.25f,
		0.45f, TBA_Left | TBA_Top, true);
	AddText(TEXT("To the right"), 0.75f, 0.2f, TBA_Right | TBA_Bottom, false);
	Answer = Place(UTWHUDTextBox::Create(Cell, TEXT("Answer"), FString(), {.Font = ControlAssets::GetMenuFont()}), 0,
		0.75f, 1, 0.2f);

	Cell = AddCell(TEXT("Numbers and times"));
	const int32 Coin = Images->GetImageId(TEXT("IT_soft_currency"));
	Place(UPG2ControlAnalogCounter::Create(Cell, TEXT("Counter"), ControlAssets::GetMenuFont(), 1234567, true, Coin), 0,
		0, 1, 0.25f);
	UPG2ControlAnalogCounter* Rolling =
		Place(UPG2ControlAnalogCounter::Create(Cell, NAME_None, ControlAssets::GetMenuFont(), 8), 0, 0.3f, 0.5f, 0.25f);
	Rolling->SetValue(1995);
	Rolling->Tick(0.3f);
	Place(UPG2ControlTimer::Create(Cell, NAME_None, PaletteWhite, true, TBA_Centered, 90061), 0, 0.55f, 1, 0.2f);
	UPG2ControlTimer* Timer =
		Place(UPG2ControlTimer::Create(Cell, TEXT("Timer"), PaletteWhite, true, TBA_Centered, 9), 0, 0.78f, 1, 0.2f);
	Timer->SetTextStyle(10, true, PaletteRed);
}

void APG2ControlsCard::AskForText()
{
	TextEntry.OnTextEntered.BindWeakLambda(this, [this](const FString& Text) { Answer->SetText(Text); });
	TextEntry.Show(this, TEXT("Your name"));
}

void APG2ControlsCard::AddLists()
{
	UTWHUDObject* Cell = AddCell(TEXT("List"));
	UPG2ControlStandardScrollbox* List =
		Place(UPG2ControlStandardScrollbox::Create(Cell, TEXT("List")), 0, 0, 0.85f, 1);
	constexpr int32 RowCount = 12;
	const int32 RowHeight = FMath::TruncToInt(List->GetSize().Y / 4.0f);
	List->SetPageSize(RowHeight);
	List->ScrollArea->SetSize({List->GetSize().X, static_cast<float>(RowHeight * RowCount)});
	for (int32 Row = 0; Row < RowCount; ++Row)
	{
		const FString Caption = FString::Printf(TEXT("Row %d"), Row + 1);
		UPG2ControlButtonRhomboid* Button = UPG2ControlButtonRhomboid::Create(List->ScrollArea, *Caption, Caption);
		Button->SetPosition({List->GetSize().X * 0.1f, static_cast<float>(RowHeight * Row)});
		Button->SetSize({List->GetSize().X * 0.8f, static_cast<float>(RowHeight) * 0.85f});
	}
	List->ScrollToIndex(3);

	Cell = AddCell(TEXT("Pages"));
	UTWHUDScrollbox* Pages = Place(UTWHUDScrollbox::Create(Cell, TEXT("Pages")), 0, 0, 1, 0.6f);
	Pages->SetHorizontal(true);
	Pages->SetPageSize(FMath::TruncToInt(Pages->GetSize().X));
	Pages->ScrollArea->SetSize({Pages->GetSize().X * 4.0f, Pages->GetSize().Y});
	const FLinearColor Colors[] = {PaletteRed, PaletteGreen, PaletteBlue, PaletteGold};
	for (int32 Page = 0; Page < 4; ++Page)
		Place(UPG2ControlRectangle::Create(Pages->ScrollArea, NAME_None, Colors[Page]),
			0.25f * static_cast<float>(Page), 0, 0.24f, 1);
	AddArea(Cell, TEXT("area_distance_between_dots"), 0, 0, 0.15f, 0.1f);
	AddArea(Cell, TEXT("area_dot_small"), 0, 0, 0.04f, 0.12f);
	AddArea(Cell, TEXT("area_dot_big"), 0, 0, 0.05f, 0.15f);
	UPG2ControlScrollboxDots::Create(Cell, AddArea(Cell, TEXT("Dots"), 0, 0.65f, 1, 0.15f), Pages);
	UPG2ControlScrollDots::Create(Cell, AddArea(Cell, TEXT("OtherDots"), 0, 0.82f, 1, 0.15f), 5)->Select(2);

	Cell = AddCell(TEXT("Tabs"));
	const TCHAR* const Tabs[] = {TEXT("area_btn_menu3_1"), TEXT("area_btn_menu3_2"), TEXT("area_btn_menu3_3")};
	for (int32 Index = 0; Index < 3; ++Index)
		AddArea(Cell, Tabs[Index], 0.05f + 0.33f * static_cast<float>(Index), 0.1f, 0.25f, 0.25f);
	UPG2ControlNavigationBar* Bar = UPG2ControlNavigationBar::Create(Cell, TEXT("BODY"), TEXT("FACE"), TEXT("HAIR"));
	Bar->Select(TEXT("BODY"));
	Bar->SetNotification(TEXT("FACE"), true);
	Bar->SetTabEnabled(TEXT("HAIR"), false);
	UPG2ControlOnlineFightRank::Create(Cell, AddArea(Cell, TEXT("Rating"), 0, 0.5f, 0.4f, 0.4f),
		AddArea(Cell, TEXT("Gain"), 0.45f, 0.55f, 0.3f, 0.3f), AddArea(Cell, TEXT("Loss"), 0.45f, 0.55f, 0.3f, 0.3f),
		1480, 1512, FString());
}

void APG2ControlsCard::AddFightControls()
{
	UTWHUDObject* Cell = AddCell(TEXT("Stick"));
	UPG2ControlVirtualStick* Stick = UPG2ControlVirtualStick::Create(Cell, TEXT("Stick"));
	Place(Stick, 0.25f, 0, Cell->GetSize().Y / Cell->GetSize().X, 1);
	const float Height = Cell->GetSize().Y / Cell->GetSize().X;
	Stick->SetBaseImage(AddArea(Cell, TEXT("Ring"), 0.25f, 0, Height, 1), Images->GetImageId(TEXT("IT_joystick_ring")));
	Stick->SetKnobImage(
		AddArea(Cell, TEXT("Knob"), 0.25f, 0, 0.5f * Height, 0.5f), Images->GetImageId(TEXT("IT_joystick_btn")));

	Cell = AddCell(TEXT("Loading"));
	Place(UPG2ControlLoadingIndicator::Create(Cell), 0, 0, 0.3f, 1)->ShowLoadingCircle();
	UPG2ControlLoadingIndicator* Download = Place(UPG2ControlLoadingIndicator::Create(Cell), 0.4f, 0, 0.3f, 0.8f);
	Download->ShowDownloading();
	Download->SetProgress(0.456f);
	Place(UPG2ControlPlayerAvatar::Create(Cell), 0.75f, 0.2f, 0.6f * Cell->GetSize().Y / Cell->GetSize().X, 0.6f);
}

void APG2ControlsCard::AddEffects()
{
	UTWHUDObject* Cell = AddCell(TEXT("Borders"));
	UTWHUDObject* Marked = Place(UPG2ControlFrame::Create(Cell, NAME_None), 0.1f, 0.2f, 0.3f, 0.6f);
	UPG2Border::Create(Marked)->StartMarkTween();
	Marked = Place(UPG2ControlFrame::Create(Cell, NAME_None), 0.6f, 0.2f, 0.3f, 0.6f);
	UPG2Border* Border = UPG2Border::Create(Marked);
	Border->SetInnerGlow(true);
	Border->StartMarkTween();

	Cell = AddCell(TEXT("Particles"));
	UPG2ControlParticleEmitter* Emitter =
		UPG2ControlParticleEmitter::Create(Cell, Images->GetImageId(TEXT("IT_particle")),
			{.Life = 1.5f,
				.Spawn = {{0, 0, 0}, {10, 0, 0}},
				.Velocity = {{-100, -200, 0}, {100, -200, 0}},
				.Gravity = {0, 200, 0},
				.BurstSize = 4,
				.BurstInterval = 0.02f,
				.ColorKeys = {FLinearColor::White, PaletteGold, PaletteRed.CopyWithNewOpacity(0)},
				.SizeKeys = {1, 1.5f, 0.5f}});
	Place(Emitter, 0.5f, 0.8f, 0, 0);
	Emitter->AddAttractor(true, {80, -80, 0}, 30000);
	Emitter->StartEmitting();

	Cell = AddCell(TEXT("Colour wheel"));
	UPG2ControlColorPicker* Picker = UPG2ControlColorPicker::Create(
		Cell, NAME_None, Images->GetImageId(TEXT("IT_colour_picker")), Images->GetImageId(TEXT("IT_dot_active")));
	Place(Picker, 0, 0, Cell->GetSize().Y / Cell->GetSize().X, 1);
	UPG2ControlRectangle* Sample =
		Place(UPG2ControlRectangle::Create(Cell, NAME_None, PaletteBlack), 0.7f, 0.3f, 0.3f, 0.4f);
	Picker->OnColorChanged.BindWeakLambda(Sample, [Sample](const FLinearColor& Color) { Sample->SetColor(Color); });
	Picker->SetColor(PaletteGreen);
}

void APG2ControlsCard::AddPlayers()
{
	UTWHUDObject* Cell = AddCell(TEXT("Players"));
	for (const float Row : {0.0f, 0.5f})
	{
		TArray<FName> Slots;
		for (int32 Slot = 0; Slot < 4; ++Slot)
			Slots.Add(AddArea(Cell, *FString::Printf(TEXT("Slot %d %g"), Slot, Row), 0.2f * static_cast<float>(Slot),
				Row, 0.18f, 0.4f));
		UPG2ControlAvatars* Avatars = UPG2ControlAvatars::Create(Cell, Slots[0], Slots);
		for (int32 Player = 0; Player < 3; ++Player)
			Avatars->AddPlayer(nullptr);
		if (Row > 0.0f)
			Avatars->Expand(false);
	}

	Cell = AddCell(TEXT("Loaded picture"));
	Place(UPG2ControlImageContent::Create(Cell, NAME_None), 0, 0, 0.8f, 1)->ShowPicture(TEXT("IT_hc_big"));
	UPG2ControlTinyMessageFrame* News = UPG2ControlTinyMessageFrame::Create(RootObject);
	News->SetPosition({0.0f, RootObject->GetSize().Y * 0.7f});
	News->AddMessage(TEXT("CONTRACTS"), TEXT("+3"), Images->GetImageId(TEXT("IT_contract_icon")), 60.0f);

	UPG2ControlTutorialTextIngame::Create(RootObject)
		->Show(TEXT("This is what a tutorial says about a point of the screen."), {0.5f, 0.93f}, {0.6f, 0.89f});
	UPG2SnowEffect::Create(RootObject);
}

void APG2ControlsCard::ShowFireworks()
{
	UPG2PanelFireworks::Create(RootObject)->Start();
}

void APG2ControlsCard::ShowParticles()
{
	if (Particles)
		Particles->ShowNextPreset();
	else
		Particles = UPG2PanelParticles::Create(RootObject);
}

void APG2ControlsCard::ShowTrainer()
{
	UPG2ControlTutorialText::ShowCareerMapHint(RootObject)->SetTapHintVisible(true);
}

void APG2ControlsCard::ShowTopBar()
{
	UPG2PanelTopBar::Create(RootObject);
}
