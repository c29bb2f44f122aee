#include "Debug/PG2PanelDebugConsole.h"

#include "Controls/PG2ControlRectangle.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "Profile/PG2PlayerProfile.h"

namespace
{
constexpr int32 MostLines = 14;

TArray<FString>& GetLines()
{
	static TArray<FString> Lines;
	return Lines;
}
}

void UPG2PanelDebugConsole::AddLine(const FString& Line)
{
	GetLines().Add(Line);
	if (GetLines().Num() > MostLines)
		GetLines().RemoveAt(0);
}

FString UPG2PanelDebugConsole::GetABTestLabel(const UPG2PlayerProfile& Profile)
{
	if (Profile.GetABTestId().IsEmpty())
		return TEXT("No A/B Test");
	const int32 Treatment = Profile.GetABTestTreatment();
	const FString Group = Treatment < 1 ? FString(TEXT("Control")) : FString::Printf(TEXT("T%d"), Treatment);
	return FString::Printf(TEXT("%s (%s)"), *Profile.GetABTestId(), *Group);
}

void UPG2PanelDebugConsole::Build()
{
	GetAssets()->AppendLayoutPanelOptions(LayoutsArray);
	ShowBackdrop(UTWHUDImage::Create(this, NAME_None), TEXT("MenuBackground"));
	UPG2ControlRectangle::Create(this, NAME_None, FLinearColor(0.0f, 0.0f, 0.0f, 0.8f))->SetSize(Size);
	Text = UTWHUDTextBox::Create(this, NAME_None, FString(),
		{.Font = GetAssets()->FontHandle40, .bWraps = true, .Alignment = TBA_Left | TBA_Top});
	Text->SetSize(Size * 0.7f);
	Text->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
	MakeBackButton(TEXT("area_IT_icon_back"));
}

void UPG2PanelDebugConsole::OnShow()
{
	FString All = GetABTestLabel(*GetPlayerProfile());
	for (const FString& Line : GetLines())
		All += TEXT("\n") + Line;
	Text->SetText(All);
}
