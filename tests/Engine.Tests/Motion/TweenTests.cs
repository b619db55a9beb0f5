using System.Numerics;

namespace Tern.Engine.Tests;

public class TweenTests : MotionTest
{
    private readonly Part card = new();

    [Fact]
    public void A_tween_starts_at_the_place_it_finds_and_ends_with_a_wait_of_its_length()
    {
        card.Position = new(100, 0);
        var move = Tweens.Move(card, new(200, 50), 0.4f, Ease.Linear).Delay(0.2f).OnComplete(() => Calls.Add("callback"));
        var (end, wait) = (move.Done, Host.Loop.Delay(0.6));

        Pass(0.1);
        card.Position = new(0, 10);
        Pass(0.3);
        Assert.Equal(100, card.Position.X, 0.01);
        Assert.Equal(30, card.Position.Y, 0.01);
        Assert.False(end.IsCompleted || wait.IsCompleted);

        Pass(0.2);
        Assert.Equal(new Vector2(200, 50), card.Position);
        Assert.True(end.IsCompleted && wait.IsCompleted);
        Assert.Equal(["callback"], Calls);
        Assert.False(move.IsRunning);
    }

    [Fact]
    public void Killing_stops_where_it_is_completing_jumps_to_the_end_and_both_resume_who_waits()
    {
        var calls = 0;
        var fade = Tweens.Fade(card, 0, 1, Ease.Linear).OnComplete(() => calls++);
        var done = fade.Done;
        Pass(0.5);
        Tweens.Kill(card);
        Assert.True(done.IsCompletedSuccessfully);
        Pass(0.5);
        Assert.Equal(0.5f, card.Alpha, 0.01f);
        Assert.Equal(0, calls);

        // The old handle must not reach the tween that now lives in its place.
        var grow = Tweens.Scale(card, 2, 1).OnComplete(() => calls++);
        fade.Kill();
        Assert.True(grow.IsRunning);
        grow.Complete();
        Assert.Equal(new Vector2(2), card.Scale);
        Assert.Equal(1, calls);
    }

    [Theory]
    [InlineData(350, 10, true, 360)]
    [InlineData(350, 10, false, 180)]
    [InlineData(-170, 170, true, -180)]
    public void Turning_takes_the_short_way_only_when_asked(float from, float to, bool shortest, float middle)
    {
        card.Rotation = from;
        Tweens.Rotate(card, to, 0.4f, Ease.Linear, shortest);
        Pass(0.2);
        Assert.Equal(middle, card.Rotation, 0.01f);
    }

    [Fact]
    public void A_path_is_run_through_at_an_even_pace()
    {
        Tweens.Path(card, [new(0, 30, 0), new(10, 30, 0)], 0.4f, Ease.Linear);
        Pass(0.3);
        Assert.Equal(30, card.Position.Y, 0.01);
        Assert.Equal(0, card.Position.X, 0.01);
        Pass(0.1);
        Assert.Equal(new Vector2(10, 30), card.Position);
    }

    [Fact]
    public void A_swinging_loop_comes_back_and_ends_after_its_rounds()
    {
        var values = new List<float>();
        var swing = Tweens.Value(0, 10, 0.2f, values.Add, Ease.Linear).Loop(2, swing: true);
        Pass(0.4);
        Assert.Equal([5, 10, 5, 0], values.Select(value => MathF.Round(value)));
        Assert.False(swing.IsRunning);
    }

    [Fact]
    public void Running_tweens_allocate_nothing()
    {
        void Play()
        {
            Tweens.Move(card, new(5, 5), 0.3f);
            Tweens.Value(card, 0, 1, 0.3f, static (card, value) => card.Value = value);
            for (var i = 0; i < 5; i++) Host.Loop.Frame(0.1);
        }
        Play();
        Play();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Play();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Every_ease_begins_at_0_ends_at_1_and_mirrors_its_counterpart()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, ease.Apply(0.0001f), 0.02f);
            Assert.Equal(1, ease.Apply(0.9999f), 0.02f);
            var name = ease.ToString();
            if (!name.StartsWith("In") || name.StartsWith("InOut")) continue;
            var outward = Enum.Parse<Ease>("Out" + name[2..]);
            var both = Enum.Parse<Ease>("InOut" + name[2..]);
            Assert.Equal(1 - ease.Apply(0.3f), outward.Apply(0.7f), 0.001f);
            Assert.Equal(0.5f, both.Apply(0.5f), 0.001f);
        }
    }
}
