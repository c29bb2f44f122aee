#include "Controls/PG2PanelParticles.h"

#include "Controls/ControlAssets.h"
#include "Controls/PG2ControlParticleEmitter.h"
#include "Controls/PG2ControlRectangle.h"
#include "HUD/TWHUD.h"
#include "HUD/TWHUDTextBox.h"
#include "Shared/PG2Palette.h"

/** There are some numbers without particles. */
static constexpr int32 PresetCount = 10;

static const TArray<FParticleSetup>& GetPresets()
{
	static const TArray<FLinearColor> Fire = {
		{1.0f, 1.0f, 1.0f, 1.0f}, {0.8f, 0.6f, 0.2f, 0.8f}, {0.7f, 0.2f, 0.1f, 0.5f}, {0.5f, 0.07f, 0.0f, 0.0f}};
	static const FLinearColor Mist(0.78125f, 0.78125f, 0.78125f, 0.66f), Night(0.390625f, 0.390625f, 0.78125f, 0.0f);
	static const TArray<FParticleSetup> Presets = {
		{.Life = 5.5f,
			.Spawn = {{200, 200, 0}, {200, 232, 0}},
			.Velocity = {{150, 10, 0}, {175, 10, 0}},
			.Acceleration = {{-60, 10, 0}, {-60, 10, 0}},
			.BurstSize = 4,
			.BurstInterval = 0.02f,
			.ColorKeys = {{0.9f, 0.9f, 0.9f, 0.0f}, {1.0f, 0.75f, 0.5f, 1.0f}, {0.75f, 1.0f, 0.5f, 0.0f}},
			.SizeKeys = {0.5f, 1.0f, 0.5f}},
		{.Life = 3.0f,
			.Spawn = {{256, 256, 0}, {256, 256, 0}},
			.Velocity = {{-75, -133, 0}, {75, -133, 0}},
			.Acceleration = {{0, 0, 88}, {0, 0, 88}},
			.BurstSize = 3,
			.BurstInterval = 0.02f,
			.ColorKeys = {{0.9f, 0.9f, 0.9f, 1.0f}, {0.1f, 0.33f, 1.0f, 0.0f}},
			.SizeKeys = {1.0f, 0.75f}},
		{.Life = 1.2f,
			.Spawn = {{128, 384, 0}, {384, 384, 0}},
			.Velocity = {{-50, -133, 0}, {50, -133, 0}},
			.Acceleration = {{-50, 0, 0}, {50, 0, 0}},
			.BurstSize = 25,
			.BurstInterval = 0.04f,
			.ColorKeys = Fire,
			.SizeKeys = {2.0f, 0.5f}},
		{.Life = 3.6f,
			.Spawn = {{128, 0, 0}, {384, 512, 0}},
			.RotationSpeed = 16.5f,
			.BurstInterval = 0.15f,
			.ColorKeys = {Night, Mist, Mist.CopyWithNewOpacity(0.8f), Mist, Night},
			.SizeKeys = {0.75f, 1.0f, 0.75f}},
		{.Life = 4.0f,
			.Spawn = {{0, 0, 896}, {0, 0, 896}},
			.Velocity = {{-200, -200, -200}, {200, 200, -200}},
			.BurstSize = 4,
			.BurstInterval = 0.1f,
			.bPerspective = true,
			.ColorKeys = {{0.9f, 0.9f, 0.9f, 0.5f}, {1.0f, 0.75f, 0.5f, 1.0f}, {0.75f, 1.0f, 0.5f, 0.1f}},
			.SizeKeys = {6.0f}},
		{.Life = 3.0f,
			.Spawn = {{0, 0, 1000}, {0, 0, 1000}},
			.Velocity = {{-600, -600, -700}, {600, 600, -700}},
			.Acceleration = {{-50, -50, 50}, {50, 50, 300}},
			.BurstSize = 40,
			.BurstInterval = 6.0f,
			.bPerspective = true,
			.ColorKeys = Fire,
			.SizeKeys = {4.0f}},
	};
	return Presets;
}

void UPG2PanelParticles::Init(UTWHUDObject* NewParent)
{
	Super::Init(NewParent);
	bWantsTick = true;
	SetSize(Owner->GetScreenSize());
	UPG2ControlRectangle::Create(this, NAME_None, PaletteBlack)->SetSize(Size);
	InfoText = UTWHUDTextBox::Create(this, NAME_None, FString(), {.Font = ControlAssets::GetMenuFont()});
	InfoText->SetSize({Size.X, Size.Y * 0.1f});
	ShowNextPreset();
}

void UPG2PanelParticles::ShowNextPreset()
{
	constexpr float EmitterSize = 512.0f;
	if (Emitter)
		Emitter->Destroy();
	Emitter = nullptr;
	Preset = (Preset + 1) % PresetCount;
	if (!GetPresets().IsValidIndex(Preset - 1))
		return;
	Emitter = UPG2ControlParticleEmitter::Create(
		this, ControlAssets::FindImage(TEXT("IT_particle")), GetPresets()[Preset - 1]);
	Emitter->SetSize(FVector2D(EmitterSize * ControlAssets::GetScale()));
	Emitter->AlignToParent({0.5f, 0.5f}, {0.5f, 0.5f});
	Emitter->StartEmitting();
}

void UPG2PanelParticles::Tick(float DeltaSeconds)
{
	if (DeltaSeconds > 0.0f)
		InfoText->SetText(FString::Printf(TEXT("%dFPS (%d/%d PARTICLES)"), FMath::TruncToInt(1.0f / DeltaSeconds),
			Emitter ? Emitter->GetLiveCount() : 0, Emitter ? Emitter->GetAllocatedCount() : 0));
}
