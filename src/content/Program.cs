using System.Diagnostics;
using Content;

const string Unasked = "unasked";

if (args is ["look", ..])
    return Viewer.Show(args[1..]);
if (args is not [var source, var output, ..])
{
    Console.Error.WriteLine("usage: Content SOURCE-FOLDER BUNDLES-FOLDER [town|rest]\n       Content look SOURCE-FOLDER map ID X,Y ZOOM PICTURE\n       Content look SOURCE-FOLDER figures|sprites|place NAME PICTURE");
    return 2;
}
try
{
    if (args is [_, _, "rest"])
        ContentBuild.Run(source, output, orders: new Orders(LeaveOthers));
    else if (args is [_, _, Unasked])
    {
        // The whole program, since nothing that has once stepped back may come forward again.
        Process.GetCurrentProcess().PriorityClass = ProcessPriorityClass.BelowNormal;
        ContentBuild.Run(source, output, orders: new Orders());
    }
    else
        ContentBuild.Run(source, output, Console.WriteLine, args is [_, _, "town"] ? ContentSet.Town : ContentSet.All);
    return 0;
}
catch (Exception e) when (e is AggregateException or IOException or InvalidDataException)
{
    foreach (var one in e is AggregateException many ? many.InnerExceptions : [e])
        Console.Error.WriteLine(one.Message);
    return 1;
}

// To a program that works behind the game and all else that runs. It has the same output, and ends with this one.
void LeaveOthers()
{
    using var program = Process.Start(new ProcessStartInfo("dotnet", [typeof(Orders).Assembly.Location, source, output, Unasked])
    {
        RedirectStandardInput = true,
    })!;
    program.WaitForExit();
}
