#include "Menu/PG2PanelCredits.h"

#include "Controls/PG2ControlRectangle.h"
#include "Controls/PG2ControlTimer.h"
#include "Core/Clock.h"
#include "Core/Config/ConfigCache.h"
#include "Core/Json/JsonFile.h"
#include "Game/PG2ControllerDevicePerformance.h"
#include "Game/PG2GameInstance.h"
#include "Game/PG2HUDNavigation.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDButton.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDScrollbox.h"
#include "HUD/TWHUDTextBox.h"
#include "Marketing/PG2ControllerANZU.h"
#include "Object/AssetFiles.h"
#include "RemoteConfig.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"
#include "Server/PG2ControllerServer.h"
#include "Shared/GameText.h"
#include "Shared/PG2Palette.h"
#include "UltimateMobileKit.h"

namespace
{
/** Units of the design a second. */
constexpr float RollSpeed = 113.0f;
/** Of the screen's height. */
constexpr float LineSpacing = 30.0f / 768.0f;
}

void UPG2PanelCredits::Build()
{
	GetAssets()->AppendLayoutPanelCreditsOptions(LayoutsArray);
	GetAssets()->FillLayoutTopBar(LayoutsArray);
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

	MakeTechnicalLines(*MakeBackButton(TEXT("area_btn_back")));
}

void UPG2PanelCredits::MakeTechnicalLines(const UTWHUDButton& Back)
{
	const TCHAR* const Section = TEXT("FirebaseTesting");
	FString Project = TEXT("0");
	GConfig->GetString(TEXT("/Script/IOSPlatformEditor.IOSTWSettings"), TEXT("FirebaseProjectId"), Project, GEngineIni);
	const UPG2ControllerServer* Server = GetGameInstance()->GetControllerServer();
	const UPG2ControllerOnlineSettings* Settings = GetGameInstance()->GetControllerOnlineSettings();
	const auto Place = [&](UTWHUDObject* Line, int32 LinesAbove)
	{
		const FVector2D Room(Size.X * 0.5f, Back.GetSize().Y);
		Line->SetSize(Room);
		Line->SetPosition({Size.X - Room.X - 5.0f, Back.GetPosition().Y - Room.Y * static_cast<float>(LinesAbove)});
	};
	const FTextBoxLook Look = {.Font = GetAssets()->FontHandle52, .Alignment = TBA_Right | TBA_Middle};
	const FString Text = FString::Printf(TEXT("Device ID: %d(%s/P/%s)"), Server ? Server->GetDeviceId() : 0,
		Project.Contains(TEXT("sandbox")) ? TEXT("FireB: sandbox") : TEXT("FireB: live"), *GetAdsModeText());
	Place(UTWHUDTextBox::Create(this, NAME_None, Text, Look), 0);
	if (Settings && Settings->GetBool(TEXT("Active"), Section))
		Place(UTWHUDTextBox::Create(this, NAME_None, Settings->GetString(TEXT("DebugText"), Section), Look), 3);

	IUltimateMobileKit* Kit = IUltimateMobileKit::Get();
	const TSharedPtr<IRemoteConfig> Config = Kit ? Kit->GetRemoteConfig() : nullptr;
	const int64 Seconds = Config ? Config->GetThrottleEnd() - FClock::GetUtc().ToUnixTimestamp() : 0;
	if (Seconds <= 0)
		return;
	UPG2ControlTimer* Timer =
		UPG2ControlTimer::Create(this, NAME_None, PaletteWhite, true, Look.Alignment, static_cast<float>(Seconds));
	Timer->SetPrefix(TEXT("throttled "));
	Place(Timer, 2);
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
		AddLine(Object.GetStringField(TEXT("title")).ToUpper(), TitleFont);
		for (const TSharedPtr<FJsonValue>& Name : Object.GetArrayField(TEXT("names")))
			AddLine(Name->AsString().ToUpper(), NameFont);
		CursorY += LineSpacing * Size.Y;
	}
	AddLine(GetText(TEXT("GLOSSETSPECIALSIGNS"), TEXT("SIGN_C")) + TEXT(" ") + Credits->GetStringField(TEXT("legal")),
		NameFont);
	ScrollBox->ScrollArea->SetSize({Size.X, CursorY + ScrollBox->GetSize().Y / 2.0f});
}

void UPG2PanelCredits::AddLine(const FString& Text, int32 Font)
{
	UTWHUDTextBox* Line = UTWHUDTextBox::Create(ScrollBox->ScrollArea, NAME_None, Text,
		{.Font = Font, .bWraps = true, .Alignment = TBA_Center | TBA_Top, .bShrinks = false});
	Line->SetSize(Size);
	Line->SetSize({Size.X, Line->GetTextSize().Y});
	Line->SetPosition({0.0f, CursorY});
	CursorY += Line->GetSize().Y + LineSpacing * Size.Y;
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
