#include "Controls/PG2ControlTinyMessageFrame.h"

#include "Controls/ControlAssets.h"
#include "HUD/PG2HUDAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"

static constexpr float HiddenPart = 0.2f;

void UPG2ControlTinyMessageFrame::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	// Its places are those of the main hub, whatever screen it slides over.
	if (const UPG2HUDAssets* Assets = UPG2HUDAssets::Get())
		Assets->AppendLayoutPanelMainHub(LayoutsArray);
	Frame = UTWHUDImage::Create(this, TEXT("career_extendible_frame_contracts"),
		ControlAssets::FindImage(TEXT("IT_career_extendible_frame_v")));
	Frame->bFlipX = true;
	IconArea = UTWHUDObject::Create(Frame, TEXT("area_icon_contracts_sliding"));
	Icon = UTWHUDImage::Create(Frame, TEXT("area_icon_contracts_sliding"));
	const auto MakeText = [this](const TCHAR* AreaName)
	{
		return UTWHUDTextBox::Create(Frame, AreaName, FString(),
			{.Font = ControlAssets::GetMenuFont(), .bWraps = true, .Alignment = TBA_Centered});
	};
	ValueText = MakeText(TEXT("area_text_sliding_value"));
	HeaderText = MakeText(TEXT("area_text_sliding_header"));
	// A part of the frame never leaves the edge of the screen.
	const float FrameWidth = Frame->GetSize().X, Seen = (1.0f - HiddenPart) * FrameWidth;
	for (UTWHUDObject* Part : {static_cast<UTWHUDObject*>(ValueText), static_cast<UTWHUDObject*>(HeaderText)})
		Part->SetSize({0.9f * Seen, Part->GetSize().Y});
	for (UTWHUDObject* Part : {static_cast<UTWHUDObject*>(ValueText), static_cast<UTWHUDObject*>(HeaderText), IconArea})
		Part->SetPositionX(FrameWidth - Seen + (Seen - Part->GetSize().X) * 0.5f);
	Frame->SetPositionX(-FrameWidth);
}

void UPG2ControlTinyMessageFrame::AddMessage(
	const FString& Header, const FString& Value, int32 IconIndex, float DisplaySeconds)
{
	Messages.Add({Header, Value, IconIndex, DisplaySeconds});
	if (!bShowing)
		ShowNext();
}

void UPG2ControlTinyMessageFrame::ShowNext()
{
	bShowing = true;
	HeaderText->SetText(Messages[0].Header);
	ValueText->SetText(Messages[0].Value);
	if (Messages[0].IconIndex > 0)
		ShowIcon(Messages[0].IconIndex);
	Slide(
		TEXT("ShowTinyMessage"), -HiddenPart * Frame->GetSize().X, 0.0f, &UPG2ControlTinyMessageFrame::HideTinyMessage);
}

void UPG2ControlTinyMessageFrame::ShowIcon(int32 IconIndex)
{
	Icon->SetPosition(IconArea->GetPosition());
	Icon->SetSize(IconArea->GetSize());
	Icon->SetImageIndex(IconIndex, false, true);
}

void UPG2ControlTinyMessageFrame::Slide(const TCHAR* TweenName, float TargetX, float Delay,
	void (UPG2ControlTinyMessageFrame::*OnFinished)(UObject*, FName))
{
	Owner->TweenManager->AddTween(Frame, TweenName, &Frame->Position.X, Frame->Position.X, TargetX,
		{.Duration = 0.5f,
			.Delay = Delay,
			.Method = InterpolationMethod_SmoothstepOut,
			.OnFinished = FTWHUDTweenFinished::CreateUObject(this, OnFinished)});
}

void UPG2ControlTinyMessageFrame::HideTinyMessage(UObject* Target, FName TweenName)
{
	const float Delay = Messages[0].DisplaySeconds;
	Messages.RemoveAt(0);
	Slide(TEXT("HideTinyMessage"), -Frame->GetSize().X, Delay, &UPG2ControlTinyMessageFrame::OnHidden);
}

void UPG2ControlTinyMessageFrame::OnHidden(UObject* Target, FName TweenName)
{
	bShowing = false;
	if (!Messages.IsEmpty())
		ShowNext();
}
