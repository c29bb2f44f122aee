#pragma once

#include "CoreMinimal.h"
#include "BenchObjects.generated.h"

DECLARE_DYNAMIC_MULTICAST_DELEGATE_OneParam(FBenchEvent, int32, Number);

UCLASS()
class UBenchNode : public UObject
{
	GENERATED_BODY()

public:
	UPROPERTY()
	UBenchNode* Next = nullptr;

	int32 Sum = 0;

	UFUNCTION()
	void Add(int32 Number);
};
