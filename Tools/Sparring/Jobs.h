#pragma once

#include "Options.h"
#include "SparringMatch.h"

#include <atomic>
#include <cstdlib>
#include <new>
#include <sys/mman.h>
#include <sys/wait.h>
#include <type_traits>
#include <unistd.h>

/**
 * Gives the numbers below Count to several processes and hands over what each of them was answered with. A game can't
 * share its process with another one, and what went before leaves its traces: so each number gets a fresh copy of the
 * hall, and always the same answer.
 */
template <class Answer, class Ask, class Take>
void ShareWork(const FSparringOptions& Options, int32 Count, Ask&& AskHall, Take&& TakeAnswer)
{
	static_assert(std::is_trivially_copyable_v<Answer>);
	struct FMessage
	{
		int32 Number;
		Answer What;
	};
	int Answers[2];
	void* const Shared =
		mmap(nullptr, sizeof(std::atomic<int32>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
	if (pipe(Answers) != 0 || Shared == MAP_FAILED)
		std::abort();
	std::atomic<int32>& Next = *new (Shared) std::atomic<int32>(0);
	for (int32 Job = 0; Job < Options.Jobs; ++Job)
	{
		if (fork() != 0)
			continue;
		FSparringHall Hall(Options);
		for (int32 Number; (Number = Next++) < Count; wait(nullptr))
		{
			if (fork() != 0)
				continue;
			const FMessage Message = {Number, AskHall(Hall, Number)};
			std::_Exit(write(Answers[1], &Message, sizeof(Message)) != sizeof(Message));
		}
		Hall.CleanUp();
		std::_Exit(0);
	}
	close(Answers[1]);
	for (FMessage Message; read(Answers[0], &Message, sizeof(Message)) == sizeof(Message);)
		TakeAnswer(Message.Number, Message.What);
	close(Answers[0]);
	while (wait(nullptr) > 0)
		;
	munmap(Shared, sizeof(Next));
}
