#include "FightHUD/PG2FramePause.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRhomboid.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTweenManager.h"

static const FName SizeTween(TEXT("PauseItemSize"));

UPG2FramePause* UPG2FramePause::Create(UTWHUDObject* Parent, const FName& RowArea, const FString& CaptionText)
{
	UPG2FramePause* Frame = Make<UPG2FramePause>(Parent, TEXT("area_tile_sound"));
	Frame->RowPlace = Frame->GetLayoutPosition(Parent->LayoutsArray, RowArea);
	Frame->Tile = UPG2ControlRhomboid::Create(Frame, NAME_None, PaletteTranslucentSlate);
	Frame->Tile->EndColor = PaletteTranslucentSlate;
	Frame->SetOpenness(0.0f);
	Frame->Button = UPG2ControlButtonRhomboid::Create(Frame, TEXT("area_btn_pause"), CaptionText);
	Frame->Button->Name = RowArea;
	Frame->Button->SetColor(PaletteGrey24);
	Frame->Button->OnReleased.AddWeakLambda(Frame, [Frame](UTWHUDButton*) { Frame->OnButtonClicked.Broadcast(Frame); });
	Frame->Content = UTWHUDObject::Create(Frame);
	Frame->Content->SetPosition({Frame->Button->GetSize().X * 1.1f, 0.0f});
	Frame->Content->SetSize(Frame->Size - Frame->Content->GetPosition());
	Frame->Content->SetActive(false);
	return Frame;
}

float UPG2FramePause::GetExtraHeight() const
{
	return Size.Y - Button->GetSize().Y;
}

void UPG2FramePause::SetOpenness(float Part)
{
	Openness = Part;
	Tile->SetSize(Size * Part);
}

void UPG2FramePause::MoveTile(float To)
{
	constexpr float Seconds = 0.3f;
	Content->SetActive(false);
	Owner->TweenManager->RemoveTweens(this, SizeTween);
	Owner->TweenManager->AddTween(this, SizeTween,
		TDelegate<void(float)>::CreateUObject(this, &UPG2FramePause::SetOpenness), Openness, To,
		{.Duration = Seconds,
			.Method = InterpolationMethod_Smoothstep,
			.OnFinished = FTWHUDTweenFinished::CreateUObject(this, &UPG2FramePause::OnTileMoved)});
}

void UPG2FramePause::Open()
{
	bOpened = true;
	SetOpenness(0.0f);
	MoveTile(1.0f);
}

void UPG2FramePause::Close()
{
	bOpened = false;
	MoveTile(0.0f);
}

void UPG2FramePause::OnTileMoved(UObject* Target, FName TweenName)
{
	if (!bOpened)
		return;
	Content->SetActive(true);
	Owner->TweenManager->AddOrReplaceTween(this, TEXT("PauseItemAlphaIn"), &Content->Alpha, 0.0f, 1.0f,
		{.Duration = 0.6f, .Method = InterpolationMethod_Smoothstep});
}
