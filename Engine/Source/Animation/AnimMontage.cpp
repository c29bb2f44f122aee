/*
 * Finds sections by name or time, relying on Sections being sorted by Time.
 */
#include "Animation/AnimMontage.h"

int32 UAnimMontage::GetSectionIndex(const FName& SectionName) const
{
	return Sections.IndexOfByPredicate([&](const FCompositeSection& Section) { return Section.Name == SectionName; });
}

int32 UAnimMontage::GetSectionIndexAt(float Time) const
{
	// A time before the first section gives INDEX_NONE.
	int32 Index = Sections.Num() - 1;
	while (Index >= 0 && Sections[Index].Time > Time)
		--Index;
	return Index;
}

float UAnimMontage::GetSectionEnd(int32 SectionIndex) const
{
	// For INDEX_NONE this is the start of the first section, or Length without sections.
	return Sections.IsValidIndex(SectionIndex + 1) ? Sections[SectionIndex + 1].Time : Length;
}
