#include "FightHUD/PG2FramePause.h"

#include "Controls/PG2ControlButtonRhomboid.h"
#include "Controls/PG2ControlRectangle.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDAssets.h"
#include "HUD/TWHUDTweenManager.h"

UPG2FramePause* UPG2FramePause::Create(UTWHUDObject* Parent, const FName& LayoutName, const FString& CaptionText)
{
	UPG2FramePause* Frame = Make<UPG2FramePause>(Parent, LayoutName);
	Frame->OpenSize = UTWHUDAssets::FindLayout(Parent->LayoutsArray, TEXT("area_tile_sound")).Size;

	Frame->Tile = UPG2ControlRectangle::Create(Frame, NAME_None, PaletteTranslucentSlate);
	Frame->Content = UTWHUDObject::Create(Frame);
	Frame->Content->SetPosition({Frame->Size.X * 1.1f, 0.0f});
	Frame->Content->SetSize(Frame->OpenSize - Frame->Content->GetPosition());
	Frame->Content->SetActive(false);
	Frame->Button = UPG2ControlButtonRhomboid::Create(Frame, NAME_None, CaptionText);
	Frame->Button->Name = LayoutName;
	Frame->Button->SetSize(Frame->Size);
	Frame->Button->SetColor(PaletteGrey24);
	Frame->Button->OnReleased.AddWeakLambda(Frame, [Frame](UTWHUDButton*) { Frame->OnButtonClicked.Broadcast(Frame); });
	return Frame;
}

void UPG2FramePause::MoveTile(const FVector2D& To)
{
	constexpr float Seconds = 0.3f;
	Content->SetActive(false);
	Owner->TweenManager->AddOrReplaceTween(this, TEXT("PauseItemSize"), &Tile->Size, Tile->Size, To,
		{.Duration = Seconds,
			.Method = InterpolationMethod_Smoothstep,
			.OnFinished = FTWHUDTweenFinished::CreateUObject(this, &UPG2FramePause::OnTileMoved)});
}

void UPG2FramePause::Open()
{
	bOpened = true;
	Tile->Size = FVector2D();
	MoveTile(OpenSize);
}

void UPG2FramePause::Close()
{
	bOpened = false;
	MoveTile(FVector2D());
}

void UPG2FramePause::OnTileMoved(UObject* Target, FName TweenName)
{
	if (!bOpened)
		return;
	Content->SetActive(true);
	Owner->TweenManager->AddOrReplaceTween(this, TEXT("PauseItemAlphaIn"), &Content->Alpha, 0.0f, 1.0f,
		{.Duration = 0.6f, .Method = InterpolationMethod_Smoothstep});
}
