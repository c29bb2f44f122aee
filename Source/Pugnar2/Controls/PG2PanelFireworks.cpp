#include "Controls/PG2PanelFireworks.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlParticleEmitter.h"
#include "HUD/InterfaceSound.h"
#include "HUD/TWHUD.h"
#include "MenuHUD/PG2HUD.h"

UPG2PanelFireworks* UPG2PanelFireworks::Create(UTWHUDObject* Parent)
{
	UPG2PanelFireworks* Panel = Make<UPG2PanelFireworks>(Parent);
	Panel->SetSize(Panel->Owner->GetScreenSize());
	Panel->bWantsTick = true;
	return Panel;
}

void UPG2PanelFireworks::Celebrate(const ATWHUD& HUD)
{
	UPG2PanelFireworks* Panel = nullptr;
	for (UTWHUDObject* Child : HUD.RootObject->Children)
		Panel = Panel ? Panel : Cast<UPG2PanelFireworks>(Child);
	if (!Panel)
		Panel = Create(HUD.RootObject);
	Panel->bForPopup = true;
	Panel->BringToFront();
	Panel->Start();
}

void UPG2PanelFireworks::Start()
{
	LaunchCount = 0;
	TimeToLaunch = 0.5f;
	bStarted = true;
}

void UPG2PanelFireworks::Stop()
{
	bStarted = false;
	for (UPG2ControlParticleEmitter* Emitter : ParticleEmitters)
		Emitter->Destroy();
	ParticleEmitters.Empty();
}

void UPG2PanelFireworks::Tick(float DeltaSeconds)
{
	for (int32 Index = ParticleEmitters.Num() - 1; Index >= 0; --Index)
	{
		if (!ParticleEmitters[Index]->IsOver())
			continue;
		ParticleEmitters[Index]->Destroy();
		ParticleEmitters.RemoveAt(Index);
	}

	APG2HUD* HUD = Cast<APG2HUD>(Owner);
	if (bStarted && bForPopup && HUD && !HUD->CheckPopupVisible())
		return Stop();
	TimeToLaunch -= DeltaSeconds;
	if (!bStarted || TimeToLaunch > 0.0f || LaunchCount >= MaxLaunches)
		return;
	LaunchFirework();
	++LaunchCount;
	TimeToLaunch = FMath::FRandRange(0.9f, 1.5f);
}

void UPG2PanelFireworks::LaunchFirework()
{
	const float Speed = FMath::FRandRange(200.0f, 400.0f);
	const float SparkSize = FMath::FRandRange(0.9f, 1.1f);
	const FLinearColor Color = FLinearColor(FMath::FRandRange(30.0f, 60.0f), 0.8f, 0.8f).HSVToLinearRGB();
	FParticleSetup Setup;
	Setup.Life = 1.5f;
	Setup.Spawn = {{0.0f, 0.0f, 300.0f}, {0.0f, 0.0f, 300.0f}};
	Setup.Velocity = {{-Speed, -Speed, 0.0f}, {Speed, Speed, 0.0f}};
	Setup.BurstSize = FMath::RandRange(300, 500);
	Setup.BurstCount = 1;
	Setup.bPerspective = true;
	Setup.bAlignToVelocity = true;
	Setup.ColorKeys = {FLinearColor::White, FLinearColor::White, Color, Color, FLinearColor::Black};
	Setup.SizeKeys = {0.0f, SparkSize, 0.7f * SparkSize, 0.0f};

	UPG2ControlParticleEmitter* Emitter =
		UPG2ControlParticleEmitter::Create(this, ControlAssets::FindImage(TEXT("IT_firework_spark")), Setup);
	Emitter->SetPosition(Size * FVector2D(FMath::FRandRange(0.1f, 0.9f), FMath::FRandRange(0.1f, 0.9f)));
	Emitter->StartEmitting();
	ParticleEmitters.Add(Emitter);
	InterfaceSound::Play(TEXT("CUE_GUI_Firework"));
}
