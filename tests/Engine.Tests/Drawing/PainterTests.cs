/*
 * Checks what reaches the pixels, and how text is measured, against a device without a display.
 * Simple paintings go through Pixels, which draws once at half size and returns a reader in screen
 * units. Tests of whole games use GameDriver: they resize the window, add components, and read the
 * bytes of a shot, four to a pixel with red first. The text and VirtualScreen tests that need no
 * image compare measured sizes and rectangles directly.
 */
using System.Numerics;
using System.Text;
using Microsoft.Xna.Framework.Graphics;
using Quill.Common;
using Tern.Driver;
using Tern.Engine.Ui;
using Tern.Tests;
using Color = Microsoft.Xna.Framework.Color;

namespace Tern.Engine.Tests;

public sealed class PainterTests
{
    private static readonly Color Ground = new(10, 20, 30);

    [Fact]
    public void Pictures_texts_and_clips_land_where_they_belong()
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        var text = new TextBlock { Text = "III", Style = new TextStyle { Size = 200, Color = Color.Lime } };
        var pixels = Pixels(test, painter =>
        {
            painter.Fill(new Rect(0, 0, 1080, 2160), Ground);
            painter.Draw(Assets.Current.PictureNow("ui/btn_green_m"), new Rect(100, 100, 600, 144));
            // The clip leaves x 0 to 540 and y 1000 to 1500 of the larger red fill. The points
            // read later lie inside it, to its right (800) and above it (950), the last two within
            // the fill itself.
            painter.PushClip(new Rect(0, 1000, 540, 500));
            painter.Fill(new Rect(0, 900, 1080, 900), Color.Red);
            painter.PopClip();
            // The rotation applies first and takes (x, y) to (-y, x), then the translation moves
            // it. The fill of 100 by 50 therefore covers x 850 to 900 and y 300 to 400, and (875,
            // 350) is its middle.
            painter.Push(Matrix3x2.CreateRotation(MathF.PI / 2) * Matrix3x2.CreateTranslation(900, 300), new Color(255, 255, 255, 128));
            painter.Fill(new Rect(0, 0, 100, 50), Color.White);
            painter.Pop();
            painter.DrawText(text, new Vector2(100, 1700));
        });
        Assert.Equal(Ground, pixels(80, 300));
        var button = pixels(400, 180);
        Assert.True(button.G > button.R && button.G > button.B, $"the button's face is {button}");
        Assert.Equal(Color.Red, pixels(200, 1250));
        Assert.Equal(Ground, pixels(800, 1250));
        Assert.Equal(Ground, pixels(200, 950));
        // White at 128/255 over a red of 10 gives about 128 + 5 = 133.
        Assert.InRange(pixels(875, 350).R, 128, 140);
        // Counts along the middle row of the text, one unit at a time. A pixel of the target is
        // two units wide, so each inked pixel counts about twice.
        var inked = Enumerable.Range(0, (int)text.Size.X).Count(x => pixels(100 + x, 1700 + text.Size.Y / 2) == Color.Lime);
        Assert.InRange(inked, 60, 200);
    }

    [Fact]
    public void A_picture_narrower_than_its_borders_stays_in_its_place()
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        var pixels = Pixels(test, static painter =>
        {
            painter.Fill(new Rect(0, 0, 1080, 2160), Ground);
            painter.Draw(Assets.Current.PictureNow("ui/bar_fill_yellow"), new Rect(200, 200, 30, 50));
        });
        // The bar covers x 200 to 230, so both points lie four units outside it, where borders
        // that overlap or spill over would show.
        Assert.Equal((Ground, Ground), (pixels(196, 225), pixels(234, 225)));
        Assert.True(pixels(215, 225).R > 200);
    }

    [Fact]
    public void An_opening_keeps_its_place_in_the_world_when_the_camera_steps_back()
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        GameDriver.Play(test.Host, static driver =>
        {
            var (scene, reach) = (SceneLayer.Current, 2f);
            driver.Display.Add(scene, 0);
            var middle = scene.Camera.Position with { Z = 0 };
            new SceneObject("blot") { Position = middle }.Add(new Blot { Clip = new SceneClip(middle + new Vector3(-reach, reach, 0), middle + new Vector3(reach, -reach, 0)) });
            // Both heights are worked out before the loop changes the camera, so the second is
            // twice the first height and not twice a changed one.
            foreach (var high in new[] { scene.Camera.VisibleHeight, 2 * scene.Camera.VisibleHeight })
            {
                scene.Camera.VisibleHeight = high;
                var pixels = driver.Shoot();
                Assert.Equal((true, false), (IsRed(0.9f), IsRed(1.1f)));

                // Reads the red byte in the middle column of a shot 540 pixels wide, below the
                // middle row 540. A world unit takes 1080 / high pixels, so 0.9 is just inside the
                // lower edge of the opening and 1.1 just outside, at either height.
                bool IsRed(float part) => pixels[4 * ((540 + (int)(part * reach * 1080 / high)) * 540 + 270)] > 200;
            }
        });
    }

    [Fact]
    public void Beside_the_screen_the_place_goes_on_mirrored_and_darker()
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        GameDriver.Play(test.Host, driver =>
        {
            // The screen is half as wide as high, so it takes x 225 to 375 here. The mirrored
            // copies cover 75 to 225 and 375 to 525, and their colours change at 150 and 450,
            // between the sampled points.
            driver.Resize(600, 300);
            driver.Display.Surroundings.Show(static painter =>
            {
                painter.Fill(new Rect(0, 0, 540, 2160), Color.Red);
                painter.Fill(new Rect(540, 0, 540, 2160), Color.Blue);
            });
            var pixels = driver.Shoot();
            // One copy on each side of the screen, which begins with the colour at which the screen ends.
            Assert.Equal("bbrrbbrr", string.Concat(new[] { 85, 140, 160, 215, 385, 440, 460, 515 }.Select(x => At(x))));

            char At(int x)
            {
                var (red, blue) = (pixels[(150 * 600 + x) * 4], pixels[(150 * 600 + x) * 4 + 2]);
                // A channel above 200 gives '!', so a copy that was not darkened fails the
                // comparison. A lead of more than 60 decides the colour, and anything less gives
                // '_'.
                return Math.Max(red, blue) > 200 ? '!' : red > blue + 60 ? 'r' : blue > red + 60 ? 'b' : '_';
            }
        });
    }

    [Theory]
    [InlineData(600, 300)]
    [InlineData(300, 900)]
    public void A_screen_fills_the_window_that_shows_more(int wide, int high)
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        GameDriver.Play(test.Host, driver =>
        {
            driver.Resize(wide, high);
            driver.Display.Surroundings.Show(static painter => painter.Fill(new Rect(0, 0, 1080, 2160), Color.Red));
            var ground = new UiComponent { IsGround = true };
            UiRoot.Current.Add(ground);
            ground.Fill();
            ground.Add(new UiHolder { Content = new Lawn() });
            // Steps of 24 leave room for rounding: 6 stands for a green of 144 to 167, which is
            // the lawn darkened, with nothing left of the red surroundings.
            Assert.Equal((0, 6), Corner());
            // It comes in from the side, as the pages of the hall do.
            ground.X = 540;
            // Half of the width of 1080 has come in, so red and green have equal parts in the
            // corner.
            Assert.Equal((3, 3), Corner());
            var veil = new UiGraph { Color = new Color(0, 0, 0, 128) };
            UiRoot.Current.Add(veil);
            veil.Fill();
            // The veil lets about half the light through, also beside the screen: 72 to 95 becomes
            // 36 to 47, which is step 1.
            Assert.Equal((1, 1), Corner());

            (int Red, int Green) Corner()
            {
                driver.Frame();
                var pixels = driver.Shoot();
                // Compares the colour of the first pixel with that of the last, without alpha, so
                // both sides of the window must be filled alike.
                Assert.Equal(pixels[..3], pixels[^4..^1]);
                return (pixels[0] / 24, pixels[1] / 24);
            }
        });
    }

    [Fact]
    public void Below_the_screen_a_land_goes_on_that_begins_just_above_its_edge()
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        GameDriver.Play(test.Host, driver =>
        {
            driver.Resize(300, 900);
            var ground = new UiComponent { IsGround = true };
            UiRoot.Current.Add(ground);
            ground.Fill();
            var sky = new UiGraph { Color = Color.Blue };
            ground.Add(sky);
            sky.Fill();
            // The land begins 160 units above the lower edge of the screen at 2160 and reaches
            // down to 3000. The window ends 150 pixels, or 540 units, below the screen, at 2700,
            // so the land is long enough to cover that strip.
            var land = new UiGraph { Color = Color.Red, Y = 2000 };
            land.SetSize(1080, 1000);
            ground.Add(land);
            driver.Frame();
            var pixels = driver.Shoot();
            // The last pixel of the window must be red. A mirror image of the screen would show
            // the blue sky there, since the land has only 160 units on the screen and this point
            // is 540 below it.
            var lowest = pixels.AsSpan(^4);
            Assert.True(lowest[0] > 60 && lowest[2] < 20);
        });
    }

    [Theory]
    [InlineData(600, 300)]
    [InlineData(300, 900)]
    public void Behind_a_dialog_a_place_has_the_same_light_on_the_screen_and_beside_it(int wide, int high)
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        GameDriver.Play(test.Host, driver =>
        {
            driver.Resize(wide, high);
            driver.Display.Surroundings.Show(new Lawn().Draw);
            UiRoot.Current.Add(new UiHolder { Content = new Lawn() });
            // Without a dialog the surroundings are darker than the screen, which makes the later
            // near-zero differences mean something.
            Assert.InRange(Difference(), 90, 120);
            // The second round lays another backdrop over the first, and the light must stay even
            // with two as with one.
            for (var dialogs = 0; dialogs < 2; dialogs++)
            {
                var dim = new UiBackdrop();
                UiRoot.Current.Add(dim);
                dim.Fill();
                Assert.InRange(Difference(), -6, 6);
            }

            // At the left and upper edge of the window, and just within the screen.
            int Difference()
            {
                driver.Frame();
                var pixels = driver.Shoot();
                // Six pixels inside the edge of the screen: x is 300 - 75 + 6 = 231 in the wide
                // window, where the screen begins at 225, and y is 450 - 300 + 6 = 156 in the high
                // one, where it begins at 150. The green of the window's first pixel is then taken
                // away.
                var (x, y) = wide > high ? (wide / 2 - high / 4 + 6, 0) : (0, high / 2 - wide + 6);
                return pixels[4 * (y * wide + x) + 1] - pixels[1];
            }
        });
    }

    [Theory]
    [InlineData(200, 16)]
    [InlineData(60, 6)]
    public void An_outline_is_as_wide_on_every_side(float size, float outline)
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        var text = new TextBlock { Text = "l", Style = new TextStyle { Size = size, Outline = outline, OutlineColor = Color.Red } };
        var pixels = Pixels(test, painter => painter.DrawText(text, new Vector2(400, 400)));
        // The red outline has no green, so green finds the letter alone, while red finds the
        // letter and outline together. The gaps between the two rectangles are the widths of the
        // outline.
        var ink = Around(static colour => colour.G > 127);
        var whole = Around(static colour => colour.R > 127);
        Assert.All([ink.X - whole.X, ink.Y - whole.Y, whole.Right - ink.Right, whole.Bottom - ink.Bottom],
            width => Assert.InRange(width, outline - 2, outline + 2));

        Rect Around(Func<Color, bool> wanted)
        {
            // Looks at units 300 to 698 in steps of two, one for each pixel of the target.
            // Aggregate has no seed, so it throws if no pixel matches, and an empty picture cannot
            // pass.
            var found = from x in Enumerable.Range(150, 200) from y in Enumerable.Range(150, 200) where wanted(pixels(x * 2, y * 2)) select new Vector2(x * 2, y * 2);
            var (min, max) = (found.Aggregate(Vector2.Min), found.Aggregate(Vector2.Max));
            return new Rect(min.X, min.Y, max.X - min.X, max.Y - min.Y);
        }
    }

    [Fact]
    public void Text_shrinks_first_and_wraps_then()
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        var text = new TextBlock { Text = "Two words" };
        var (wide, high) = (text.Size.X, text.Size.Y);
        text.MaxWidth = wide * 0.8f;
        Assert.Equal(1, text.LineCount);
        Assert.InRange(text.Scale, 0.79f, 0.81f);
        text.MaxWidth = wide * 0.6f;
        // Two lines count only if the text also became higher; otherwise the 0 fails the
        // comparison.
        Assert.Equal(2, text.Size.Y > high ? text.LineCount : 0);
        // Some languages write a space before a sign, but no line begins with it.
        text.Text = "Bienvenue !";
        // The width limit still holds, so the text may shrink. Dividing by the scale undoes that,
        // and what remains must be the height of one line.
        Assert.Equal(high, text.Size.Y / text.Scale, 1);
        text.Text = "Unbreakable";
        // A single word has no place to wrap, so it can only shrink; one unit is left for
        // rounding.
        text.MaxWidth = 160;
        Assert.True(text.Size.X <= 161);
        text.Style = new TextStyle { FixedDigits = true };
        // Without a limit nothing shrinks, so the two widths differ only if the digits do.
        text.MaxWidth = float.PositiveInfinity;
        text.Text = "11:11";
        var ones = text.Size.X;
        text.Text = "08:08";
        Assert.Equal(ones, text.Size.X, 3);
    }

    [Fact]
    public void Text_with_room_wraps_at_its_full_size_into_lines_of_one_length()
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        var text = new TextBlock { Text = "Something new has opened. Have a look!", Style = new TextStyle { Align = TextAlign.Center } };
        text.MaxWidth = text.Size.X * 0.7f;
        text.MaxHeight = text.Size.Y * 3;
        // The height allows three lines, so the text can wrap without shrinking, and two lines are
        // enough.
        Assert.Equal((2, 1), (text.LineCount, text.Scale));
        // The whole text is 1 / 0.7 = 1.43 times the limit, so two equal lines take about 0.71 of
        // it each.
        Assert.InRange(text.LineWidth, 0.4f * text.MaxWidth, 0.85f * text.MaxWidth);
    }

    [Theory]
    [InlineData("Łódź")]
    [InlineData("Привет")]
    [InlineData("テルン")]
    [InlineData("漢字您们辻")]
    [InlineData("한국어")]
    [InlineData("🦄❤🎉")]
    public void Names_in_other_letters_can_be_read(string name)
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        // Runes and not chars, because an emoji outside the basic plane takes two chars that have
        // no glyph alone.
        IEnumerable<Rune> missing = name.EnumerateRunes();
        for (var face = Fonts.Current.Face("Fonts/ChangaOne"); face != null; face = face.Fallback)
            missing = [.. missing.Where(letter => face.Glyph(letter.Value) == 0)];
        Assert.Empty(missing);
    }

    [Fact]
    public void Signs_that_only_join_others_take_no_room()
    {
        using var test = new TestHost(packaged: PackedContent.Folder);
        // The right text adds a skin tone, a joiner and a variation selector, which must change
        // neither width nor height.
        Assert.Equal(new TextBlock { Text = "👩🚀❤" }.Size, new TextBlock { Text = "👩🏽\u200D🚀❤\uFE0F" }.Size);
    }

    [Fact]
    public void The_screen_keeps_its_shape_in_any_window()
    {
        var screen = new VirtualScreen();
        screen.Resize(1920, 1080);
        // The height limits the screen: 1080 high gives 540 wide, and (1920 - 540) / 2 = 690
        // remains on the left.
        Assert.Equal(new Rect(690, 0, 540, 1080), screen.InPixels);
        // One pixel is two units here, so the middle of the window becomes (960 - 690) * 2 = 540
        // and 540 * 2 = 1080.
        Assert.Equal(new Vector2(540, 1080), screen.ToUnits(new Vector2(960, 540)));
        screen.Resize(1080, 2400);
        Assert.Equal(new Rect(0, 120, 1080, 2160), screen.InPixels);
    }

    /// <summary>Draws once; the result reads the pixel at a point of the screen.</summary>
    private static Func<float, float, Color> Pixels(TestHost test, Action<Painter> paint)
    {
        Color[] pixels = [];
        // Run waits for the device's thread, so the array is filled before the reader is returned.
        OffscreenDevice.Run(device =>
        {
            using var scope = test.Host.Loop.Enter();
            using var display = new Display(test.Host, device);
            using var target = new RenderTarget2D(device, 540, 1080);
            device.SetRenderTarget(target);
            display.Painter.Begin(Matrix3x2.CreateScale(0.5f), new Rect(0, 0, 540, 1080));
            paint(display.Painter);
            display.Painter.End();
            // The target is taken off the device before its pixels are read back.
            device.SetRenderTarget(null);
            pixels = new Color[540 * 1080];
            target.GetData(pixels);
        });
        // Halves the units to find the pixel: (400, 180) is column 200 of row 90. Points must lie
        // within 1080 by 2160, and fractions are cut off.
        return (x, y) => pixels[(int)(y / 2) * 540 + (int)(x / 2)];
    }

    private sealed class Blot : SpriteRenderer
    {
        /// <summary>
        /// Reaches far beyond the opening, so the edge that the test finds is that of the clip.
        /// </summary>
        protected internal override void Draw(Painter painter) => painter.Fill(new Rect(-2000, -2000, 4000, 4000), Color.Red);
    }

    private sealed class Lawn : ILayer
    {
        public void Draw(Painter painter) => painter.Fill(new Rect(0, 0, 1080, 2160), Color.Lime);
    }
}
