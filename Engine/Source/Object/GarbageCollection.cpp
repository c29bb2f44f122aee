/*
 * Finds the objects still in use by mark and sweep and destroys the others. Marking starts from
 * rooted objects and from the linked list of FGCObject holders, then follows outers and references
 * through the Pending list until it is empty. What stays unmarked is collected in Unused, told to
 * say good-bye and then freed.
 */
#include "Object/GarbageCollection.h"

#include "Object/Class.h"
#include "Object/NewObject.h"
#include "Object/ObjectArray.h"

FGCObject* FGCObject::First = nullptr;

FGCObject::FGCObject() : Next(First)
{
	if (Next)
		Next->Previous = this;
	First = this;
}

FGCObject::~FGCObject()
{
	(Previous ? Previous->Next : First) = Next;
	if (Next)
		Next->Previous = Previous;
}

void FReferenceCollector::Visit(UObject*& Object)
{
	if (!Object)
		return;
	// Takes the pointer by reference, so that a reference to an object marked for destruction is
	// cleared in its holder.
	if (Object->IsPendingKill())
		Object = nullptr;
	else
		Keep(Object);
}

void FReferenceCollector::Keep(UObject* Object)
{
	FObjectArray::FItem& Item = GObjects.ItemOf(Object);
	// Each object is queued once per collection, so references that form a circle come to an end.
	if (Item.bMarked)
		return;
	Item.bMarked = true;
	Pending.Add(Object);
}

void FReferenceLayout::Collect(void* Memory, FReferenceCollector& Collector) const
{
	// Offsets count bytes from the start of Memory.
	uint8* Bytes = static_cast<uint8*>(Memory);
	for (const int32 Offset : Pointers)
		Collector.AddReferencedObject(*reinterpret_cast<UObject**>(Bytes + Offset));
	for (const FPart& Part : Parts)
		Part.Property->CollectReferences(Bytes + Part.Offset, Collector);
}

/** One collection: marks what is in use, then destroys the rest. */
class FGarbageCollector
{
public:
	void Run()
	{
		MarkUsed();
		FindUnused();
		DestroyUnused();
	}

private:
	FReferenceCollector Collector;
	TArray<UObject*> Unused;

	void MarkUsed()
	{
		// A struct that is asked for its references for the first time makes new objects on the way.
		uint64 Made;
		// Objects made while marking may have missed their turn, so another pass runs until none
		// are added. Those marked before are skipped by Keep.
		do
		{
			Made = GObjects.GetNumMade();
			MarkRoots();
			FollowReferences();
		} while (Made != GObjects.GetNumMade());
	}

	void MarkRoots()
	{
		for (int32 Index = 0; Index < GObjects.Num(); ++Index)
		{
			FObjectArray::FItem& Item = GObjects[Index];
			// MarkPendingKill overrules the root. Object is read only if the item is rooted.
			Item.bRooted = Item.bRooted && !Item.Object->IsPendingKill();
			if (Item.bRooted)
				Collector.Keep(Item.Object);
		}
		for (FGCObject* Holder = FGCObject::First; Holder; Holder = Holder->Next)
			Holder->AddReferencedObjects(Collector);
	}

	void FollowReferences()
	{
		while (!Collector.Pending.IsEmpty())
		{
			UObject* Object = Collector.Pending.Pop();
			// A part keeps its outer alive, but not the other way round. Keep is called directly,
			// so even an outer that is pending kill stays while its part is in use.
			if (Object->OuterPrivate)
				Collector.Keep(Object->OuterPrivate);
			Object->ClassPrivate->GetReferenceLayout().Collect(Object, Collector);
			Object->AddReferencedObjects(Collector);
		}
	}

	void FindUnused()
	{
		for (int32 Index = 0; Index < GObjects.Num(); ++Index)
		{
			FObjectArray::FItem& Item = GObjects[Index];
			if (Item.Object && !Item.bMarked)
			{
				Item.Object->SetFlags(RF_Unreachable);
				Unused.Add(Item.Object);
			}
			// Marks must be gone before the next collection, or Keep would skip these objects and
			// never follow their references.
			Item.bMarked = false;
		}
	}

	void DestroyUnused()
	{
		// Objects say good-bye to each other first, so all of them must still be there.
		for (UObject* Object : Unused)
			Object->ConditionalBeginDestroy();
		for (UObject* Object : Unused)
			FObjectFactory::Destroy(Object);
	}
};

void CollectGarbage()
{
	// A BeginDestroy that asks for a collection ends up here and returns at once.
	static bool bCollecting = false;
	if (bCollecting)
		return;
	bCollecting = true;
	FGarbageCollector().Run();
	bCollecting = false;
}
