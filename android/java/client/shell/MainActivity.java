package client.shell;

import android.Manifest;
import android.app.Activity;
import android.app.AlertDialog;
import android.content.ActivityNotFoundException;
import android.content.BroadcastReceiver;
import android.content.ClipData;
import android.content.ContentValues;
import android.content.Context;
import android.content.Intent;
import android.content.IntentFilter;
import android.content.pm.PackageManager;
import android.net.Uri;
import android.os.BadParcelableException;
import android.os.Build;
import android.os.Bundle;
import android.provider.MediaStore;
import android.webkit.PermissionRequest;
import android.webkit.ValueCallback;
import android.webkit.WebChromeClient;
import android.webkit.WebMessage;
import android.webkit.WebMessagePort;
import android.webkit.WebResourceError;
import android.webkit.WebResourceRequest;
import android.webkit.WebResourceResponse;
import android.webkit.WebSettings;
import android.webkit.WebView;
import android.webkit.WebViewClient;
import android.widget.Toast;
import java.io.IOException;
import java.util.ArrayList;
import java.util.Arrays;
import java.util.HashMap;
import java.util.LinkedHashMap;
import java.util.List;
import java.util.Map;
import java.util.Scanner;
import java.util.function.Consumer;
import org.json.JSONArray;
import org.json.JSONException;
import org.json.JSONObject;

/** A window on the client's address, with what only an app can do. */
public class MainActivity extends Activity {
  private static final String SCAN = "com.android.server.scannerservice.broadcast";
  private static final String PUSH = "pushmessage";

  private static final String[] NOTHING = {};
  private static final String[] SEE = {Manifest.permission.CAMERA};
  private static final String[] SAVE = Build.VERSION.SDK_INT < 29
    ? new String[] {Manifest.permission.WRITE_EXTERNAL_STORAGE}
    : NOTHING;
  private static final String[] PRINT = Build.VERSION.SDK_INT < 31
    ? new String[] {Manifest.permission.ACCESS_FINE_LOCATION}
    : new String[] {Manifest.permission.BLUETOOTH_SCAN, Manifest.permission.BLUETOOTH_CONNECT};

  private Uri home;
  private WebView page;
  /** Leads to shell.js in the shown page. */
  private WebMessagePort port;
  private Bluetooth bluetooth;
  private Downloads downloads;
  /** Who waits for which permissions; the user is asked for the first ones now. */
  private final Map<String[], List<Consumer<Boolean>>> undecided = new LinkedHashMap<>();
  private ValueCallback<Uri[]> chosen;
  private Uri photo;

  private final BroadcastReceiver broadcasts = new BroadcastReceiver() {
    /** The page hears it as an event of the same name. */
    @Override
    public void onReceive(Context context, Intent broadcast) {
      boolean isScan = SCAN.equals(broadcast.getAction());
      Map<String, String> texts = new HashMap<>();
      try {
        for (String name : isScan ? new String[] {"scannerdata"} : new String[] {"title", "content"}) {
          String text = broadcast.getStringExtra(name);
          texts.put(name, text == null ? "" : text);
        }
      } catch (BadParcelableException unreadable) {
        return; // any app can send one
      }
      tell(isScan ? SCAN : PUSH, new JSONObject(texts));
    }
  };

  @Override
  protected void onCreate(Bundle saved) {
    super.onCreate(saved);
    getWindow().setStatusBarColor(0xff0070f4);
    home = Uri.parse(getString(R.string.address));
    downloads = new Downloads(this);
    bluetooth = new Bluetooth(this, () -> tell("gone", null));
    page = new WebView(this);
    WebSettings settings = page.getSettings();
    settings.setJavaScriptEnabled(true);
    settings.setDomStorageEnabled(true);
    settings.setMediaPlaybackRequiresUserGesture(false); // a scan sounds without a tap
    settings.setMixedContentMode(WebSettings.MIXED_CONTENT_ALWAYS_ALLOW); // for the print service
    page.setWebViewClient(new Pages());
    page.setWebChromeClient(new Wishes());
    setContentView(page);
    page.loadUrl(home.toString());
  }

  @Override
  protected void onResume() {
    super.onResume();
    IntentFilter heard = new IntentFilter(SCAN);
    heard.addAction(PUSH);
    if (Build.VERSION.SDK_INT < 33) registerReceiver(broadcasts, heard);
    else registerReceiver(broadcasts, heard, RECEIVER_EXPORTED);
  }

  @Override
  protected void onPause() {
    unregisterReceiver(broadcasts); // what is scanned now is meant for another app
    super.onPause();
  }

  @Override
  protected void onDestroy() {
    bluetooth.disconnect();
    page.destroy();
    super.onDestroy();
  }

  /** By steps: goBack() may pass over pages that a scan has opened without a tap. */
  @Override
  public void onBackPressed() {
    if (page.canGoBackOrForward(-1)) page.goBackOrForward(-1);
    else moveTaskToBack(true);
  }

  /** Scheme, host and port are the client's. */
  private boolean isOwn(Uri address) {
    return home.getScheme().equals(address.getScheme())
      && home.getEncodedAuthority().equals(address.getEncodedAuthority());
  }

  private void openOutside(Uri address) {
    if (!"https".equals(address.getScheme()) && !"http".equals(address.getScheme())) return;
    try {
      startActivity(new Intent(Intent.ACTION_VIEW, address));
    } catch (ActivityNotFoundException none) {
      Toast.makeText(this, "没有可以打开网页的应用", Toast.LENGTH_LONG).show();
    }
  }

  private class Pages extends WebViewClient {
    @Override
    public boolean shouldOverrideUrlLoading(WebView view, WebResourceRequest request) {
      if (!request.isForMainFrame() || isOwn(request.getUrl())) return false;
      openOutside(request.getUrl());
      return true;
    }

    @Override
    public void onPageCommitVisible(WebView view, String address) {
      if (!isOwn(Uri.parse(address))) return;
      bluetooth.disconnect(); // the page before had it
      view.evaluateJavascript(script(), done -> {
        WebMessagePort[] ends = view.createWebMessageChannel();
        port = ends[0];
        port.setWebMessageCallback(new Calls());
        view.postWebMessage(new WebMessage("", new WebMessagePort[] {ends[1]}), home);
      });
    }

    @Override
    public void onReceivedError(WebView view, WebResourceRequest request, WebResourceError error) {
      if (request.isForMainFrame()) offerRetry("网络不可用，请检查网络");
    }

    @Override
    public void onReceivedHttpError(WebView view, WebResourceRequest request, WebResourceResponse answer) {
      if (request.isForMainFrame()) offerRetry("服务器暂时不可用，请稍后重试");
    }
  }

  private void offerRetry(String reason) {
    new AlertDialog.Builder(this)
      .setMessage(reason)
      .setCancelable(false)
      .setPositiveButton("重试", (dialog, button) -> page.reload())
      .show();
  }

  private String script() {
    try (Scanner file = new Scanner(getAssets().open("shell.js"), "UTF-8")) {
      return file.useDelimiter("\\A").next();
    } catch (IOException reason) {
      throw new IllegalStateException(reason);
    }
  }

  /** What shell.js hears without having asked. */
  private void tell(String event, JSONObject detail) {
    if (port != null) port.postMessage(new WebMessage(new JSONArray().put(0).put(event).put(detail).toString()));
  }

  /** What shell.js asks for: [id, name, …]. Nothing is the answer to what could not be done. */
  private class Calls extends WebMessagePort.WebMessageCallback {
    @Override
    public void onMessage(WebMessagePort asking, WebMessage message) {
      try {
        JSONArray call = new JSONArray(message.getData());
        int id = call.getInt(0);
        Consumer<Object> answer = result ->
          asking.postMessage(new WebMessage(new JSONArray().put(id).put(result).toString()));
        request(neededFor(call.getString(1)), allowed -> {
          if (allowed) carryOut(call, answer);
          else answer.accept(null);
        });
      } catch (JSONException unreadable) {
        // nobody could be answered
      }
    }
  }

  private static String[] neededFor(String call) {
    switch (call) {
      case "create":
        return SAVE;
      case "choose":
      case "connect":
        return PRINT;
      default:
        return NOTHING;
    }
  }

  private void carryOut(JSONArray call, Consumer<Object> answer) {
    try {
      switch (call.getString(1)) {
        case "open":
          openOutside(Uri.parse(call.getString(2)));
          answer.accept(true);
          break;
        case "create":
        case "append":
        case "finish":
          answer.accept(downloads.take(call));
          break;
        default:
          bluetooth.take(call, answer);
      }
    } catch (JSONException unreadable) {
      answer.accept(null);
    }
  }

  private class Wishes extends WebChromeClient {
    @Override
    public void onPermissionRequest(PermissionRequest wish) {
      String[] camera = {PermissionRequest.RESOURCE_VIDEO_CAPTURE};
      if (!isOwn(wish.getOrigin()) || !Arrays.equals(wish.getResources(), camera)) {
        wish.deny();
        return;
      }
      request(SEE, allowed -> {
        if (allowed) wish.grant(camera);
        else wish.deny();
      });
    }

    @Override
    public boolean onShowFileChooser(WebView view, ValueCallback<Uri[]> answer, FileChooserParams wish) {
      chosen = answer;
      request(SEE, mayTake -> request(SAVE, mayKeep -> chooseFiles(wish, mayTake && mayKeep)));
      return true;
    }
  }

  private void chooseFiles(WebChromeClient.FileChooserParams wish, boolean offersCamera) {
    boolean several = wish.getMode() == WebChromeClient.FileChooserParams.MODE_OPEN_MULTIPLE;
    String type = Arrays.toString(wish.getAcceptTypes()).startsWith("[image/") ? "image/*" : "*/*";
    Intent files = new Intent(Intent.ACTION_GET_CONTENT)
      .addCategory(Intent.CATEGORY_OPENABLE)
      .setType(type)
      .putExtra(Intent.EXTRA_ALLOW_MULTIPLE, several);
    Intent choice = Intent.createChooser(files, null);
    if (offersCamera) {
      photo = getContentResolver().insert(MediaStore.Images.Media.EXTERNAL_CONTENT_URI, new ContentValues());
    }
    if (photo != null) {
      Intent camera = new Intent(MediaStore.ACTION_IMAGE_CAPTURE).putExtra(MediaStore.EXTRA_OUTPUT, photo);
      choice.putExtra(Intent.EXTRA_INITIAL_INTENTS, new Intent[] {camera});
    }
    startActivityForResult(choice, 0);
  }

  @Override
  protected void onActivityResult(int request, int result, Intent data) {
    if (chosen == null) return; // the phone has ended the app meanwhile
    List<Uri> files = new ArrayList<>();
    ClipData several = data == null ? null : data.getClipData();
    if (several != null) {
      for (int place = 0; place < several.getItemCount(); place++) files.add(several.getItemAt(place).getUri());
    } else if (data != null && data.getData() != null) {
      files.add(data.getData());
    } else if (result == RESULT_OK && photo != null) {
      files.add(photo);
    }
    if (photo != null && !files.contains(photo)) getContentResolver().delete(photo, null, null);
    photo = null;
    chosen.onReceiveValue(files.isEmpty() ? null : files.toArray(new Uri[0]));
    chosen = null;
  }

  /** Asks for what the user has not yet allowed, one thing at a time, and tells whether all is allowed then. */
  private void request(String[] permissions, Consumer<Boolean> next) {
    if (allows(permissions)) {
      next.accept(true);
      return;
    }
    boolean isFirst = undecided.isEmpty();
    undecided.computeIfAbsent(permissions, none -> new ArrayList<>()).add(next);
    if (isFirst) requestPermissions(permissions, 0);
  }

  private boolean allows(String[] permissions) {
    for (String each : permissions) if (checkSelfPermission(each) != PackageManager.PERMISSION_GRANTED) return false;
    return true;
  }

  @Override
  public void onRequestPermissionsResult(int request, String[] permissions, int[] results) {
    if (undecided.isEmpty()) return; // the phone has ended the app meanwhile
    String[] decided = undecided.keySet().iterator().next();
    List<Consumer<Boolean>> waiting = undecided.remove(decided);
    if (!undecided.isEmpty()) requestPermissions(undecided.keySet().iterator().next(), 0);
    for (Consumer<Boolean> next : waiting) next.accept(allows(decided));
  }
}
