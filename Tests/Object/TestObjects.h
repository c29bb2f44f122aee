#pragma once

#include "Core/Set.h"
#include "CoreMinimal.h"
#include "Object/ScriptInterface.h"
#include "TestObjects.generated.h"

UENUM()
enum class EPunch : uint8
{
	Jab UMETA(DisplayName = "Quick jab"),
	Hook = 5,
	Uppercut
};

USTRUCT()
struct FRound
{
	GENERATED_BODY()

	UPROPERTY()
	int32 Score = 10;

	UPROPERTY()
	UObject* Winner = nullptr;

	UPROPERTY()
	TArray<FRound> Repeats;
};

UINTERFACE()
class UTestFighter : public UInterface
{
	GENERATED_BODY()
};

class ITestFighter
{
	GENERATED_BODY()

public:
	virtual int32 GetStrength() const = 0;

	UFUNCTION(BlueprintNativeEvent)
	FString Greet(const FString& Name);
};

UCLASS(config = Game)
class UTestBoxer : public UObject
{
	GENERATED_BODY()

public:
	/** Has no initialiser on purpose. */
	int32 Untouched;

	UPROPERTY(Config)
	int32 Health = 100;

	UPROPERTY()
	uint8 bLeftHanded : 1;
	UPROPERTY(meta = (BindWidget, Tip = "Up or down"))
	uint8 bStanding : 1;

	UPROPERTY()
	UTestBoxer* Opponent = nullptr;
	UPROPERTY()
	TArray<UTestBoxer*> Trainers;
	UPROPERTY()
	TMap<FName, UObject*> ObjectsByName;
	UPROPERTY()
	TMap<UObject*, int32> NumbersByObject;
	UPROPERTY()
	TSet<UObject*> Fans;
	UPROPERTY()
	FRound Round;
	UPROPERTY()
	TScriptInterface<ITestFighter> Fighter;
	UPROPERTY()
	UTestBoxer* Corners[2];

	TWeakObjectPtr<UTestBoxer> Idol;
	TFunction<void(UTestBoxer*)> OnDestroyed;

	UFUNCTION()
	int32 Hit(int32 Damage, EPunch Punch);
	int32 Hit() { return Hit(1, EPunch::Jab); }

	UFUNCTION(Exec)
	void Shout(bool bLoud, int32 Times, float Volume, const FString& Words);

	UFUNCTION(Server, Reliable, WithValidation)
	void ServerHeal(int32 Amount);

	UFUNCTION(BlueprintImplementableEvent)
	int32 GetBonus(int32 Base) const;

	UFUNCTION(BlueprintNativeEvent)
	FString Describe(const FString& Prefix);

	virtual void BeginDestroy() override;

	FString LastShout;

private:
	UPROPERTY()
	FString Nickname = TEXT("Kid");
};

/** Stands for content: it implements events by their names. */
UCLASS()
class UTestContentBoxer : public UTestBoxer, public ITestFighter
{
	GENERATED_BODY()

public:
	UFUNCTION()
	int32 GetBonus(int32 Base) const { return Base * 2; }
	UFUNCTION()
	FString Describe(const FString& Prefix) { return Prefix + TEXT(" from content"); }

	virtual int32 GetStrength() const override { return Health; }
	virtual FString Greet_Implementation(const FString& Name) override { return TEXT("Hello ") + Name; }
};

DECLARE_DYNAMIC_MULTICAST_DELEGATE_TwoParams(FTestEvent, int32, Number, const FString&, Text);
DECLARE_DYNAMIC_DELEGATE_RetVal(int32, FTestQuestion);

UCLASS()
class UTestListener : public UObject
{
	GENERATED_BODY()

public:
	int32 Sum = 0;
	FString Text;

	UPROPERTY(BlueprintAssignable)
	FTestEvent OnHeard;

	UFUNCTION()
	void OnEvent(int32 Number, const FString& NewText)
	{
		Sum += Number;
		Text = NewText;
	}
	UFUNCTION()
	int32 GetSum() const { return Sum; }

	void Add(int32 Number, int32 More) { Sum += Number + More; }
};

UCLASS()
class UTestTuning : public UObject
{
	GENERATED_BODY()

public:
	UPROPERTY()
	float Power = 1.0f;
	UPROPERTY()
	TArray<int32> Weights;
	UPROPERTY()
	TMap<FName, int32> Limits;
	UPROPERTY()
	TSoftObjectPtr<UTestBoxer> Boxer;
	UPROPERTY()
	TSubclassOf<UTestBoxer> BoxerClass;
};

UCLASS(config = Game)
class UTestSettings : public UObject
{
	GENERATED_BODY()

public:
	UPROPERTY(Config)
	int32 Volume = 5;
	UPROPERTY(Config)
	TArray<FString> Languages;
	UPROPERTY(GlobalConfig)
	bool bVibrates = false;
	UPROPERTY()
	int32 Hidden = 1;
};

UCLASS()
class UTestChildSettings : public UTestSettings
{
	GENERATED_BODY()
};
