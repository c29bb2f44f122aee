/*
 * Implements what all objects share: their identity, the chain of outers that says where they
 * belong, and their place in GObjects, whose items hold the root flag. The constructor fills the
 * object from what FObjectFactory left for it. Paths, worlds and typed owners are found by walking
 * the outers upwards.
 */
#include "Object/Object.h"

#include "Object/NewObject.h"
#include "Object/ObjectArray.h"

UObject::UObject()
	: ClassPrivate(FObjectFactory::Next.Class), OuterPrivate(FObjectFactory::Next.Outer),
	  NamePrivate(FObjectFactory::Next.Name), ObjectFlags(FObjectFactory::Next.Flags)
{
	// Next still describes another address if the object was made on the stack or with plain new.
	checkf(FObjectFactory::Next.Memory == this, "Objects are made with NewObject");
	GObjects.Add(this);
}

UObject::~UObject() = default;

UPackage* UObject::GetOutermost() const
{
	const UObject* Object = this;
	while (Object->OuterPrivate)
		Object = Object->OuterPrivate;
	// An object without an outer is its own outermost. The cast isn't checked and takes for
	// granted that the chain ends in a package.
	return static_cast<UPackage*>(const_cast<UObject*>(Object));
}

UObject* UObject::GetTypedOuter(const UClass* Wanted) const
{
	// Starts at the outer, so the object itself is never the answer.
	UObject* Object = OuterPrivate;
	while (Object && !Object->IsA(Wanted))
		Object = Object->OuterPrivate;
	return Object;
}

bool UObject::IsIn(const UObject* Other) const
{
	const UObject* Object = OuterPrivate;
	while (Object && Object != Other)
		Object = Object->OuterPrivate;
	return Object != nullptr;
}

FName UObject::GetFName() const
{
	// One counter serves all classes: if the first unnamed object asked is a Boxer, it becomes
	// Boxer_0, and a Ring asked next becomes Ring_1.
	static int32 LastNumber = 0;
	// Most objects are never asked for their name, so they get one when they are.
	if (NamePrivate.IsNone())
		NamePrivate = FName(FString::Printf(TEXT("%s_%d"), *ClassPrivate->GetName(), LastNumber++));
	return NamePrivate;
}

FString UObject::GetPathName() const
{
	if (!OuterPrivate)
		return GetName();
	// The colon stands only below an object that sits directly in a package. For
	// "/Game/Maps/Gym.Gym:Ring", Gym follows a dot as its outer is the package, Ring follows the
	// colon, and a Rope inside Ring would follow a dot again.
	const bool bInsideAsset = OuterPrivate->OuterPrivate && !OuterPrivate->OuterPrivate->OuterPrivate;
	return OuterPrivate->GetPathName() + (bInsideAsset ? TEXT(":") : TEXT(".")) + GetName();
}

FString UObject::GetFullName() const
{
	return ClassPrivate->GetName() + TEXT(" ") + GetPathName();
}

void UObject::Rename(const TCHAR* NewName, UObject* NewOuter)
{
	// A null argument leaves that part as it is, so an object can't be left without an outer this
	// way.
	if (NewName)
		NamePrivate = FName(NewName);
	if (NewOuter)
		OuterPrivate = NewOuter;
}

bool UObject::IsA(const UClass* Wanted) const
{
	return ClassPrivate->IsChildOf(Wanted);
}

void UObject::AddToRoot()
{
	GObjects.ItemOf(this).bRooted = true;
}

void UObject::RemoveFromRoot()
{
	GObjects.ItemOf(this).bRooted = false;
}

bool UObject::IsRooted() const
{
	return GObjects.ItemOf(this).bRooted;
}

bool UObject::ConditionalBeginDestroy()
{
	if (HasAnyFlags(RF_BeginDestroyed))
		return false;
	// Set before the call, so a BeginDestroy that leads back here doesn't run twice.
	SetFlags(RF_BeginDestroyed);
	BeginDestroy();
	return true;
}

UWorld* UObject::GetWorld() const
{
	return OuterPrivate ? OuterPrivate->GetWorld() : nullptr;
}

UObject* UObject::CreateDefaultSubobject(const FName& SubobjectName, UClass* SubobjectClass)
{
	// Works within a constructor, because the owner's UObject part has already read Next before it
	// is overwritten here.
	return FObjectFactory::Make(SubobjectClass, this, SubobjectName, RF_DefaultSubObject);
}

UObject* UObject::GetDefaultSubobjectByName(const FName& SubobjectName) const
{
	// Walks every object there is, so the cost grows with their total number. Only direct parts
	// are found, and places without an object are skipped.
	for (int32 Place = 0; Place < GObjects.Num(); ++Place)
	{
		UObject* Object = GObjects[Place].Object;
		if (Object && Object->OuterPrivate == this && Object->NamePrivate == SubobjectName
			&& Object->HasAnyFlags(RF_DefaultSubObject))
			return Object;
	}
	return nullptr;
}

UFunction* UObject::FindFunction(const FName& FunctionName) const
{
	return ClassPrivate->FindFunctionByName(FunctionName);
}
