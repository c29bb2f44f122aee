#include "HUD/HUDFixture.h"

#include "HUD/TWDraw.h"
#include "Platform/ScreenPainter.h"
#include "UI/Canvas/Canvas.h"
#include "World/GameViewportClient.h"
#include "World/PlayerController.h"

UTestHUDObject* UTestHUDObject::Create(
	UTWHUDObject* Parent, const TCHAR* Name, const FVector2D& Position, const FVector2D& Size)
{
	UTestHUDObject* Object = NewObject<UTestHUDObject>();
	Object->Init(Parent, Name);
	Object->Position = Position;
	Object->Size = Size;
	Object->bTouchable = true;
	return Object;
}

void UTestHUDObject::Draw(UTWDraw& Drawer, const FVector2D& DrawPosition, float DrawAlpha)
{
	Drawer.DrawFilledRect(DrawPosition, Size, Color.CopyWithNewOpacity(DrawAlpha));
}

FHUDFixture::FHUDFixture(const FVector2D& ScreenSize, TSubclassOf<UGameInstance> GameInstanceClass)
{
	UTestHUDObject::Log.Empty();
	Start(GameInstanceClass, FString());
	GEngine->GameViewport = NewObject<UGameViewportClient>(GEngine);
	GEngine->GameViewport->SetViewportSize(ScreenSize);
	APlayerController* Player = GetWorld()->GetFirstPlayerController();
	Player->SetHUD(ATWHUD::StaticClass());
	HUD = static_cast<ATWHUD*>(Player->GetHUD());
	Root = HUD->RootObject;
	Frame();
}

FPicture FHUDFixture::Frame(float DeltaSeconds) const
{
	GEngine->Tick(DeltaSeconds);
	FVector2D Size;
	GEngine->GameViewport->GetViewportSize(Size);
	FScreenPainter Painter({FMath::TruncToInt(Size.X), FMath::TruncToInt(Size.Y)});
	FDrawList List;
	NewObject<UCanvas>()->Draw(List, Painter.GetSize(), [](UCanvas* Canvas) { GEngine->Draw(Canvas); });
	Painter.Draw(List);
	return Painter.TakePicture();
}

void FHUDFixture::UnseenFrame() const
{
	GEngine->Tick(0.0f);
	FDrawList List;
	List.Ignore(true);
	NewObject<UCanvas>()->Draw(List, {400, 300}, [](UCanvas* Canvas) { GEngine->Draw(Canvas); });
}

FIntRect FindInk(const FPicture& Picture)
{
	FIntRect Ink(Picture.Size, {});
	for (int32 Index = 0; Index < Picture.Pixels.Num(); ++Index)
	{
		const int32 X = Index % Picture.Size.X, Y = Index / Picture.Size.X;
		if (Picture.Pixels[Index] != FColor::Black)
			Ink = {FMath::Min(Ink.Min.X, X), FMath::Min(Ink.Min.Y, Y), FMath::Max(Ink.Max.X, X + 1),
				FMath::Max(Ink.Max.Y, Y + 1)};
	}
	return Ink.IsEmpty() ? FIntRect() : Ink;
}
