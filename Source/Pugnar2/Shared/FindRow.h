#pragma once

/** The row of a table whose member is equal to the key; null when there is none. */
template <typename TableType, typename RowType, typename MemberType, typename KeyType>
const RowType* FindRow(const TableType& Table, MemberType RowType::*Member, const KeyType& Key)
{
	for (const RowType& Row : Table)
	{
		if (Key == Row.*Member)
			return &Row;
	}
	return nullptr;
}
