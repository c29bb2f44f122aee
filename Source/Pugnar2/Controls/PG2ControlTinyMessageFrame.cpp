#include "Controls/PG2ControlTinyMessageFrame.h"

#include "Controls/ControlAssets.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDImage.h"
#include "HUD/TWHUDTextBox.h"
#include "HUD/TWHUDTweenManager.h"

UPG2ControlTinyMessageFrame* UPG2ControlTinyMessageFrame::Create(UTWHUDObject* Parent)
{
	UPG2ControlTinyMessageFrame* Control = NewObject<UPG2ControlTinyMessageFrame>();
	Control->Init(Parent);
	return Control;
}

void UPG2ControlTinyMessageFrame::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	Frame = UTWHUDImage::Create(this, TEXT("career_extendible_frame_contracts"),
		ControlAssets::FindImage(TEXT("IT_career_extendible_frame_v")));
	Frame->bFlipX = true;
	IconArea = UTWHUDObject::Create(Frame, TEXT("area_icon_contracts_sliding"));
	Icon = UTWHUDImage::Create(Frame, TEXT("area_icon_contracts_sliding"));
	const auto MakeText = [this](const TCHAR* AreaName)
	{ return UTWHUDTextBox::Create(Frame, AreaName, FString(), ControlAssets::GetMenuFont(), true, TBA_Centered); };
	ValueText = MakeText(TEXT("area_text_sliding_value"));
	HeaderText = MakeText(TEXT("area_text_sliding_header"));
	Frame->SetPositionX(-Frame->GetSize().X);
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
	Slide(TEXT("ShowTinyMessage"), -0.2f * Frame->GetSize().X, 0.0f, &UPG2ControlTinyMessageFrame::HideTinyMessage);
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
