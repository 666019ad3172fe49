/*
 * Yields one job for each look and colour in the player grid, giving a sprite parcel of that
 * character's frames. All colours of a look share one lazy array of frame sets, so whichever of
 * their jobs draws first builds them for the rest.
 */
using Art;

namespace Content;

/// <summary>Player characters once more, standing, for windows that show them large.</summary>
internal static class NearBundles
{
    private static readonly string _program = Stamp.Program("art/sculpt/", "art/people/", "bundles/Frame", "bundles/Near", "build/Parcel");

    public static IEnumerable<BundleJob> Players()
    {
        foreach (var (look, images) in RoleImages.Grid.Index())
        {
            var colours = Cast.Colours(Cast.Players[look]);
            Moving[] people = [.. colours.Select(person => (Moving)((action, t, yaw) => Person.Build(person, Person.At(action, t), yaw)))];
            var near = new Lazy<FrameSet[]>(() => FrameSet.Near(people));
            // The position in the grid row also picks the frame set, so Cast.Colours must give its
            // looks in the row's order.
            foreach (var (colour, image) in images.Index())
                yield return new($"char{image}1", _program, () =>
                {
                    var parcel = new Parcel { IsCoarse = true, Fine = FrameSet.Nearer };
                    foreach (var (name, picture) in near.Value[colour].Pictures)
                        parcel.Sprite(name, picture.Copy());
                    return parcel;
                }, 13);
        }
    }
}
