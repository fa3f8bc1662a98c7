/*
 * Checks the order in which EntitySet lists its entities, and that it may be changed while being
 * walked. One test makes the same random changes to it and to a standard hash set and compares
 * them after each step; the other changes the set heavily inside nested loops.
 */
namespace Entities.Tests;

public class EntitySetTests
{
    private sealed record Thing(int Number);

    [Fact]
    public void New_entities_take_the_place_vacated_last()
    {
        // The fixed seed repeats the same changes in each run, so a failure can be reproduced.
        var random = new Random(7);
        // The standard hash set orders by the same rule, but promises nothing.
        var expected = new HashSet<Thing>(ReferenceEqualityComparer.Instance);
        // Example of the rule: from A, B, C remove A and then B. Adding D fills B's place and E
        // fills A's, so the order becomes E, D, C.
        var actual = new EntitySet<Thing>();
        var things = Enumerable.Range(0, 60).Select(number => new Thing(number)).ToArray();
        for (var step = 0; step < 20_000; step++)
        {
            var thing = things[random.Next(things.Length)];
            if (step % 997 == 0)
            {
                expected.Clear();
                actual.Clear();
            }

            // Phases of growing and shrinking reach the empty set and large ones.
            if (random.Next(100) < (step / 500 % 2 == 0 ? 70 : 20))
                Assert.Equal(expected.Add(thing), actual.Add(thing));
            else
                Assert.Equal(expected.Remove(thing), actual.Remove(thing));

            Assert.Equal(expected.ToArray(), actual.ToArray());
            Assert.Equal(expected.Count, actual.Count);
            Assert.Equal(expected.FirstOrDefault(), actual.First);
            Assert.Equal(expected.Contains(thing), actual.Contains(thing));
        }
    }

    [Fact]
    public void Walk_goes_over_the_entities_of_its_beginning()
    {
        var set = new EntitySet<Thing>();
        for (var number = 0; number < 12; number++)
            set.Add(new Thing(number));

        var seen = new List<int>();
        foreach (var thing in set)
        {
            seen.Add(thing.Number);
            set.Remove(thing);
            set.Add(new Thing(100 + thing.Number));
            // The inner walk adds an entity for each one it sees, so it would not end if it also
            // visited those.
            foreach (var inner in set)
                set.Add(new Thing(1000 + inner.Number));
            if (thing.Number == 5)
                set.Clear();
        }

        // Entities 6 to 11 are still visited although the set was cleared at 5.
        Assert.Equal(Enumerable.Range(0, 12), seen);
    }
}
