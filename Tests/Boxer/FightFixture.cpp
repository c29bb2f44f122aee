#include "Boxer/FightFixture.h"

#include "Animation/SkeletalMesh.h"
#include "Animation/SkeletalMeshComponent.h"
#include "Boxer/PG2BoxerFighterAnimInstance.h"
#include "Fighter/PG2FighterProfile.h"
#include "Game/PG2GameInstance.h"

ATestFightMode::ATestFightMode()
{
	GameStateClass = APG2GameStateFight::StaticClass();
}

static APG2BoxerFight* SpawnBoxer(UWorld& World, float X, float Yaw)
{
	APG2BoxerFight* Boxer = World.SpawnActor<APG2BoxerFight>(
		APG2BoxerFight::StaticClass(), FVector(X, 0.0f, 0.0f), FRotator(0.0f, Yaw, 0.0f));
	Boxer->Mesh->SetSkeletalMesh(NewObject<USkeletalMesh>());
	Boxer->Mesh->SetAnimInstanceClass(UPG2BoxerFighterAnimInstance::StaticClass());
	Boxer->HealthStat = Boxer->StaminaStat = Boxer->StrengthStat = Boxer->SpeedStat = 60;
	for (EFighterStat Stat : {EFighterStat::EFS_Strength, EFighterStat::EFS_Speed})
		Boxer->FighterProfile->SetStat(Stat, 60);
	Boxer->Health = Boxer->MaxHealth = Boxer->TotalHealth = 500.0f;
	Boxer->Stamina = Boxer->MaxStamina = Boxer->TotalStamina = 100.0f;
	Boxer->Consciousness = Boxer->MaxConsciousness = Boxer->StartConsciousness = 100.0f;
	Boxer->Action = EActionType::AT_ActionNone;
	return Boxer;
}

FFightFixture::FFightFixture(float Distance)
{
	Start<UPG2GameInstance>(WriteLevel(TEXT("TestRing"), R"({ "gameMode": "TestFightMode" })"));
	Fight = GetWorld()->GetGameState<APG2GameStateFight>();
	Boxer = SpawnBoxer(*GetWorld(), 0.0f, 0.0f);
	Opponent = SpawnBoxer(*GetWorld(), Distance, 180.0f);
	Boxer->Opponent = Opponent;
	Opponent->Opponent = Boxer;
	Opponent->BoxerIndex = 1;
	Fight->FightState = EFightState::FS_Fight;
	SetDistance(Distance);
}

void FFightFixture::SetDistance(float Distance)
{
	Opponent->SetActorLocation(FVector(Distance, 0.0f, 0.0f));
	Boxer->GetBoxerFightAnimInstance()->DistanceToOpponent = Distance;
	Opponent->GetBoxerFightAnimInstance()->DistanceToOpponent = Distance;
}
