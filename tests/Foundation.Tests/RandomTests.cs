/*
 * Checks the random helpers and the small collections. The seeded generator is compared with known
 * outputs, while the helpers that draw from the host's randomness are run many times and checked
 * for what must hold on every draw. The collections are filled in a fixed order and compared as a
 * whole.
 */
using Quill.Common;
using tern.Game;
using Tern.Tests;

namespace Tern.Foundation.Tests;

public sealed class RandomTests
{
    [Fact]
    public void The_seeded_generator_is_the_published_one()
    {
        var random = new SRandom(5489);
        Assert.Equal([3499211612u, 581869302u, 3890346734u], new[] { random.int32(), random.int32(), random.int32() });
        // Three numbers are drawn already and the loop draws 9996 more, so the check below sees
        // the ten thousandth.
        for (var i = 4; i < 10000; i++) random.int32();
        Assert.Equal(4123659995u, random.int32());
    }

    [Fact]
    public void Shuffles_keep_every_item_and_the_board_s_one_ends_with_the_first()
    {
        using var host = new TestHost();
        int[] items = [1, 2, 3, 4, 5];
        var firsts = new HashSet<int>();
        for (var i = 0; i < 200; i++)
        {
            Assert.Equal(items, SRand.DisorderItems(items).Order());
            // Collects the last items. With 200 shuffles of five items, a fair shuffle practically
            // cannot miss one of them.
            firsts.Add(SRand.DisorderItems(items)[^1]);
            var board = SRandExtend.DisorderItems(items);
            Assert.Equal(1, board[^1]);
            Assert.Equal(items, board.Order());
        }
        Assert.Equal(5, firsts.Count);
    }

    [Fact]
    public void Choices_are_distinct_and_in_order()
    {
        using var host = new TestHost();
        for (var i = 0; i < 200; i++)
        {
            var chosen = SRand.ChoiceMany(3, 10);
            Assert.True(chosen[0] >= 0 && chosen[0] < chosen[1] && chosen[1] < chosen[2] && chosen[2] < 10);
        }
        // Asking for more than there is gives everything once, 0 to 9.
        Assert.Equal(Enumerable.Range(0, 10), SRand.ChoiceMany(12, 10));
        Assert.Equal([2, 2, 2, 2, 2], SRand.ChooseMany(10, 5));
        Assert.Equal(["a", "b"], SRand.ChoiceMany(5, ["a", "b"]));
        // A weight of zero is never chosen, so the outcome is certain.
        Assert.Equal(1, SRand.Weighted([0, 5]));
        Assert.True(SRand.Hit(99));
        Assert.False(SRand.Hit(-1));
    }

    [Fact]
    public void Pools_are_queues_with_two_ends_or_stay_in_order()
    {
        var pool = new SPool<int>();
        Assert.Equal(0, pool.Dequeue());
        pool.Enqueue(1);
        pool.Enqueue(2);
        pool.Enqueue(1);
        pool.Insert(3);
        // The queue goes from 1 2 1 to 3 1 2 1 by the insert at the front; Ahead then moves the 2
        // that is already there to the front.
        pool.Ahead(2);
        Assert.Equal([2, 3, 1, 1], pool);
        Assert.Equal(2, pool.Dequeue());

        var sorted = new SSortPool<int> { 5, 1 };
        // The position is checked against the range but does not decide the place: 9 goes behind 5
        // although 0 was given.
        sorted.Insert(0, 9);
        sorted.AddRange([7, 0]);
        Assert.Throws<ArgumentOutOfRangeException>(() => sorted.Insert(9, 3));
        Assert.Equal([0, 1, 5, 7, 9], sorted);
        Assert.Equal(0, sorted.Dequeue());
    }

    [Fact]
    public void Missing_keys_read_as_default_and_maps_survive_json()
    {
        var map = new SDictionary<string, int>();
        map["a"]++;
        // Reading a missing key also adds it, which is why "b" appears in the JSON below with 0.
        Assert.Equal(0, map["b"]);
        var json = System.Text.Json.JsonSerializer.Serialize(map);
        Assert.Equal("""{"keys":["a","b"],"values":[1,0]}""", json);
        Assert.Equal(map, System.Text.Json.JsonSerializer.Deserialize<SDictionary<string, int>>(json)!);
    }
}
