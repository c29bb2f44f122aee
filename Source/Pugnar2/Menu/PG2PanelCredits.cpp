#include "Menu/PG2PanelCredits.h"

#include "Controls/PG2ControlRectangle.h"
#include "Core/Config/ConfigCache.h"
#include "Core/Json/JsonFile.h"
#include "Game/PG2ControllerDevicePerformance.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDScrollbox.h"
#include "HUD/TWHUDTextBox.h"
#include "Marketing/PG2ControllerANZU.h"
#include "Object/AssetFiles.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"

namespace
{
/** Units of the design a second. */
constexpr float RollSpeed = 113.0f;
}

void UPG2PanelCredits::Build()
{
	GetAssets()->AppendLayoutPanelOptions(LayoutsArray);
	ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
	UPG2ControlRectangle::Create(this, NAME_None, FLinearColor(0.0f, 0.0f, 0.0f, 0.6f))->SetSize(Size);
	UTWHUDTextBox* Header = UTWHUDTextBox::Create(this, TEXT("area_options_header"),
		GetText(TEXT("OPTIONS"), TEXT("CREDITS")), {.Font = GetAssets()->FontHandle100, .Alignment = TBA_Centered});

	ScrollBox = UTWHUDScrollbox::Create(this);
	const float Top = Header->GetPosition().Y + 1.2f * Header->GetSize().Y;
	ScrollBox->SetPosition({0.0f, Top});
	ScrollBox->SetSize({Size.X, Size.Y - Top});
	ScrollBox->bClipChildren = true;
	// After the last line comes the first one again.
	ScrollBox->SetLooping(true);
	FillList();

	MakeBackButton(TEXT("area_IT_icon_back"));
	MakeTechnicalLines();
}

void UPG2PanelCredits::MakeTechnicalLines()
{
	const TCHAR* const Section = TEXT("FirebaseTesting");
	FString Project = TEXT("0");
	GConfig->GetString(TEXT("/Script/IOSPlatformEditor.IOSTWSettings"), TEXT("FirebaseProjectId"), Project, GEngineIni);
	const UPG2ControllerServer* Server = GetGameInstance()->GetControllerServer();
	const UPG2ControllerOnlineSettings* Settings = GetGameInstance()->GetControllerOnlineSettings();
	const int32 Device = Server ? Server->GetDeviceId() : 0;
	// Whoever asks for help is asked for it.
	FString Text = Device > 0 ? FString::Printf(TEXT("Device ID: %d"), Device) : FString();
	if (Settings && Settings->GetBool(TEXT("Active"), Section))
		Text = FString::Printf(TEXT("%s\n%s (%s/P/%s)"), *Settings->GetString(TEXT("DebugText"), Section), *Text,
			Project.Contains(TEXT("sandbox")) ? TEXT("FireB: sandbox") : TEXT("FireB: live"), *GetAdsModeText());
	UTWHUDTextBox* Info = UTWHUDTextBox::Create(
		this, NAME_None, Text, {.Font = GetAssets()->FontHandle32, .Alignment = TBA_Right | TBA_Bottom});
	Info->SetTextColor(PaletteMidGrey);
	Info->SetSize(Size * FVector2D(0.5f, 0.1f));
	Info->AlignToParent({0.98f, 0.98f}, {1.0f, 1.0f});
}

FString UPG2PanelCredits::GetAdsModeText() const
{
	return (UPG2ControllerANZU::IsAnzuDevelopment() ? TEXT("A:D") : TEXT("A:P"))
		+ UPG2ControllerANZU::GetAnzuAppKey().Left(2);
}

void UPG2PanelCredits::FillList()
{
	// The list comes in from below and leaves at the top.
	CursorY = ScrollBox->GetSize().Y / 2.0f;
	const FAssetFile* File = FAssetFiles::FindOfKind(TEXT("json"), TEXT("/Game/GUI/Credits"));
	const TSharedPtr<FJsonObject> Credits = File ? LoadJsonFile(File->File) : nullptr;
	if (!Credits)
		return;
	const UPG2HUDAssets* Assets = GetAssets();
	const bool bLarge = GetGameInstance() && GetGameInstance()->ShouldUseIPhoneIngameLayout();
	const int32 TitleFont = bLarge ? Assets->FontHandle100 : Assets->FontHandle52;
	const int32 NameFont = bLarge ? Assets->FontHandle52 : Assets->FontHandle40;
	for (const TSharedPtr<FJsonValue>& Section : Credits->GetArrayField(TEXT("sections")))
	{
		const FJsonObject& Object = *Section->AsObject();
		AddLine(Object.GetStringField(TEXT("title")), TitleFont, PaletteGold, 20.0f);
		for (const TSharedPtr<FJsonValue>& Name : Object.GetArrayField(TEXT("names")))
			AddLine(Name->AsString(), NameFont, FLinearColor::White, 12.0f);
		CursorY += 60.0f * Owner->UIScale;
	}
	FString Sign = GetText(TEXT("GLOSSETSPECIALSIGNS"), TEXT("SIGN_C")) + TEXT(" ");
	for (const TSharedPtr<FJsonValue>& Line : Credits->GetArrayField(TEXT("legal")))
		AddLine(std::exchange(Sign, FString()) + Line->AsString(), Assets->FontHandle32, PaletteGrey70, 6.0f);
	ScrollBox->ScrollArea->SetSize({Size.X, CursorY + ScrollBox->GetSize().Y / 2.0f});
}

void UPG2PanelCredits::AddLine(const FString& Text, int32 Font, const FLinearColor& Color, float Spacing)
{
	UTWHUDTextBox* Line = UTWHUDTextBox::Create(
		ScrollBox->ScrollArea, NAME_None, Text, {.Font = Font, .Alignment = TBA_Center | TBA_Top, .Color = Color});
	Line->SetSize({Size.X, GetAssets()->GetFontSize(Font) * 1.2f});
	Line->SetPosition({0.0f, CursorY});
	CursorY += Line->GetSize().Y + Spacing * Owner->UIScale;
}

void UPG2PanelCredits::OnShow()
{
	ScrollBox->SetScrollFraction(0.0f);
	ScrollBox->SetAutoScrollSpeed(RollSpeed * Owner->UIScale);
	const UPG2GameInstance* Game = GetGameInstance();
	if (UPG2ControllerDevicePerformance* Performance = Game ? Game->GetControllerDevicePerformance() : nullptr)
		Performance->SendPerformanceAnalytics(TEXT("CreditsTest"));
}

void UPG2PanelCredits::HandleBack()
{
	GetNavigation()->ShowPanel(GetNavigation()->FindPanelByMenuName(TEXT("options")));
}
