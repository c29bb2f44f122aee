#include "Training/PG2ControllerMinigames.h"

#include "Game/PG2GameInstance.h"
#include "RemoteConfig/PG2ControllerOnlineSettings.h"

namespace
{
TWeakObjectPtr<UPG2ControllerMinigames> Instance;

/** Of several rows the last one counts, alone. Without any the record stays as it is. */
template <typename RecordType>
void ReadLastRow(const UPG2ControllerOnlineSettings& Settings, const TCHAR* Table, RecordType& OutRecord)
{
	for (const FPG2ConfigRow& Row : Settings.GetRows(Table))
	{
		OutRecord = RecordType();
		Row.ReadRecord(OutRecord);
	}
}
}

UPG2ControllerMinigames* UPG2ControllerMinigames::Get()
{
	return Instance.Get();
}

void UPG2ControllerMinigames::Init(UPG2GameInstance* InGameInstance)
{
	IPG2Controller::Init(InGameInstance);
	Instance = this;
}

void UPG2ControllerMinigames::ReadConfig(const UPG2ControllerOnlineSettings& Settings)
{
	ReadLastRow(Settings, TEXT("Minigames.Clinch"), ClinchParams);
	ReadLastRow(Settings, TEXT("Minigames.Kd"), KdParams);
	ReadLastRow(Settings, TEXT("Minigames.Jumpingrope"), JumpingropeParams);
	ReadLastRow(Settings, TEXT("Minigames.JumpingropeCareer"), JumpingropeCareerParams);
	ReadLastRow(Settings, TEXT("Minigames.Heavybag"), HeavybagParams);
	ReadLastRow(Settings, TEXT("Minigames.HeavybagCareer"), HeavybagCareerParams);
	ReadLastRow(Settings, TEXT("Minigames.Speedbag"), SpeedbagParams);
	ReadLastRow(Settings, TEXT("Minigames.SpeedbagCareer"), SpeedbagCareerParams);
}
